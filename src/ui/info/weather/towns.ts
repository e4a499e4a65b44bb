// The towns whose weather is shown beside the viewer's own.
import { km } from '../../frame/earth.ts';

/**
 * A place in degrees, negative in the west, as Toronto's longitude of −79.38. The country in the
 * table isn't kept.
 */
interface Town {
  name: string;
  latitude: number;
  longitude: number;
}

/** Nearer ones have the same weather, farther ones are nobody's neighbours. */
const NEAREST_KM = 8;
/**
 * Both limits are themselves allowed. A lonely place can end up with no towns at all: Denver has
 * no other town of the table within this distance.
 */
const FARTHEST_KM = 300;

/** Each with its latitude, longitude and country. A country behind a name tells it from a namesake. */
const CITIES: readonly Town[] = `
Toronto|43.65|-79.38|CA;Mississauga|43.59|-79.64|CA;Brampton|43.73|-79.76|CA;Oshawa|43.90|-78.85|CA;
Pickering|43.84|-79.09|CA;Markham|43.86|-79.34|CA;Vaughan|43.84|-79.50|CA;Richmond Hill|43.88|-79.44|CA;
Newmarket|44.05|-79.47|CA;Barrie|44.40|-79.67|CA;Hamilton|43.25|-79.85|CA;Burlington|43.39|-79.84|CA;
Oakville|43.45|-79.68|CA;St. Catharines|43.17|-79.24|CA;Niagara Falls|43.10|-79.07|CA;Kitchener|43.43|-80.51|CA;
Guelph|43.55|-80.26|CA;Cambridge|43.36|-80.31|CA;Brantford|43.13|-80.27|CA;London|42.98|-81.23|CA;
Windsor|42.30|-83.02|CA;Sarnia|42.98|-82.40|CA;Woodstock|43.13|-80.75|CA;Peterborough|44.30|-78.32|CA;
Cobourg|43.96|-78.17|CA;Port Hope|43.95|-78.30|CA;Trenton|44.10|-77.58|CA;Belleville|44.17|-77.38|CA;
Picton|44.00|-77.13|CA;Napanee|44.25|-76.95|CA;Kingston|44.23|-76.48|CA;Brockville|44.59|-75.69|CA;
Cornwall|45.02|-74.73|CA;Ottawa|45.41|-75.70|CA;Smiths Falls|44.90|-76.02|CA;Perth|44.90|-76.25|CA;
Bancroft|45.06|-77.86|CA;Lindsay|44.35|-78.73|CA;Orillia|44.61|-79.42|CA;Owen Sound|44.57|-80.94|CA;
Collingwood|44.48|-80.22|CA;Huntsville|45.33|-79.22|CA;North Bay|46.32|-79.47|CA;Sudbury|46.49|-80.99|CA;
Pembroke|45.82|-77.12|CA;Montreal|45.51|-73.59|CA;Gatineau|45.48|-75.70|CA;Quebec City|46.81|-71.21|CA;
Sherbrooke|45.40|-71.90|CA;Trois-Rivieres|46.35|-72.55|CA;Halifax|44.65|-63.57|CA;Moncton|46.09|-64.80|CA;
Saint John|45.27|-66.06|CA;Fredericton|45.95|-66.67|CA;Charlottetown|46.23|-63.13|CA;St. John's|47.56|-52.71|CA;
Winnipeg|49.88|-97.15|CA;Brandon|49.85|-99.95|CA;Regina|50.45|-104.62|CA;Saskatoon|52.13|-106.67|CA;
Calgary|51.05|-114.09|CA;Edmonton|53.55|-113.47|CA;Red Deer|52.27|-113.80|CA;Lethbridge|49.70|-112.82|CA;
Vancouver|49.25|-123.12|CA;Surrey|49.11|-122.83|CA;Abbotsford|49.06|-122.25|CA;Victoria|48.44|-123.35|CA;
Kelowna|49.88|-119.49|CA;Kamloops|50.67|-120.32|CA;Thunder Bay|48.38|-89.25|CA;Sault Ste. Marie|46.52|-84.33|CA;
Buffalo|42.89|-78.88|US;Rochester|43.15|-77.62|US;Syracuse|43.05|-76.15|US;Watertown|43.97|-75.91|US;
Detroit|42.33|-83.05|US;Cleveland|41.50|-81.70|US;New York|40.71|-74.01|US;Newark|40.74|-74.17|US;
Philadelphia|39.95|-75.16|US;Boston|42.36|-71.06|US;Washington|38.90|-77.04|US;Baltimore|39.29|-76.61|US;
Chicago|41.85|-87.65|US;Houston|29.76|-95.36|US;Dallas|32.78|-96.81|US;Atlanta|33.75|-84.39|US;
Miami|25.77|-80.19|US;Orlando|28.54|-81.38|US;Los Angeles|34.05|-118.24|US;San Francisco|37.77|-122.42|US;
San Jose|37.34|-121.89|US;Seattle|47.61|-122.33|US;Phoenix|33.45|-112.07|US;Denver|39.74|-104.98|US;
Karachi|24.86|67.01|PK;Hyderabad PK|25.40|68.37|PK;Lahore|31.56|74.35|PK;Faisalabad|31.42|73.09|PK;
Rawalpindi|33.60|73.05|PK;Islamabad|33.72|73.04|PK;Gujranwala|32.16|74.19|PK;Sialkot|32.49|74.53|PK;
Multan|30.20|71.48|PK;Bahawalpur|29.40|71.68|PK;Sargodha|32.09|72.67|PK;Peshawar|34.01|71.58|PK;
Mardan|34.20|72.05|PK;Abbottabad|34.15|73.21|PK;Quetta|30.18|67.00|PK;Sukkur|27.70|68.86|PK;
Jhelum|32.93|73.73|PK;Gujrat|32.57|74.08|PK;Mirpur|33.15|73.75|PK;Muzaffarabad|34.37|73.47|PK;
Delhi|28.65|77.23|IN;Gurgaon|28.46|77.03|IN;Noida|28.58|77.33|IN;Chandigarh|30.74|76.79|IN;
Amritsar|31.62|74.88|IN;Ludhiana|30.91|75.85|IN;Jalandhar|31.33|75.58|IN;Patiala|30.34|76.39|IN;
Jaipur|26.92|75.79|IN;Lucknow|26.84|80.92|IN;Kanpur|26.47|80.35|IN;Agra|27.18|78.02|IN;
Mumbai|19.07|72.88|IN;Pune|18.52|73.86|IN;Ahmedabad|23.03|72.59|IN;Surat|21.20|72.83|IN;
Bengaluru|12.97|77.59|IN;Chennai|13.09|80.28|IN;Hyderabad|17.38|78.46|IN;Kolkata|22.56|88.36|IN;
London UK|51.51|-0.13|GB;Birmingham|52.48|-1.90|GB;Manchester|53.48|-2.24|GB;Leeds|53.80|-1.55|GB;
Bradford|53.79|-1.75|GB;Glasgow|55.87|-4.26|GB;Liverpool|53.41|-2.98|GB;Leicester|52.64|-1.13|GB;
Dubai|25.20|55.27|AE;Abu Dhabi|24.45|54.38|AE;Sharjah|25.34|55.41|AE;
Riyadh|24.69|46.72|SA;Jeddah|21.49|39.19|SA;
Doha|25.29|51.53|QA`
  .trim()
  .split(/;\s*/)
  .map((row) => {
    // A row such as "Toronto|43.65|-79.38|CA" splits into four parts, of which the first three are
    // taken. Semicolons stand between the rows and not behind the last one: one more at the end
    // would add a town with an empty name and `NaN` for its coordinates.
    const [name = '', latitude, longitude] = row.split('|');
    return { name, latitude: Number(latitude), longitude: Number(longitude) };
  });

/** The nearest towns around a point, without the viewer's own. */
export function around(latitude: number, longitude: number, own = '', count = 6): Town[] {
  // Each distance is worked out once and kept beside its town for both the filter and the sort.
  // The sort changes only the new array that `map` and `filter` have made, so `CITIES` keeps its
  // order. Cutting to `count` has to come last: done before the filter, it would let dropped towns
  // use up places, and before the sort, it would take the table's first towns instead of the
  // nearest. From Toronto's own coordinates the list begins with Mississauga, Vaughan and Markham,
  // at about 22 to 24 km. The viewer's own town is also left out by name, since a point in a large
  // city can lie more than 8 km from the table's coordinates.
  return CITIES.map((town) => ({ town, far: km(latitude, longitude, town.latitude, town.longitude) }))
    .filter(({ town, far }) => far >= NEAREST_KM && far <= FARTHEST_KM && !isNamed(town, own))
    .sort((a, b) => a.far - b.far)
    .slice(0, count)
    .map(({ town }) => town);
}

/**
 * Capitals don't matter, but the whole name has to match, including a country behind it: "toronto"
 * matches Toronto, while "Hyderabad" doesn't match "Hyderabad PK". The empty default of `own`
 * matches no town in the table. As a `const`, this is set only once the module has run down to
 * here, which is early enough for `around`, as nothing above calls it while loading.
 */
const isNamed = ({ name }: Town, other: string) => name.toLowerCase() === other.toLowerCase();
