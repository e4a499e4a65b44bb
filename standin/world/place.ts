// Where the viewer's internet address is: in a city whose sun stands as the computer's clock says.
import type { Service } from '../server.ts';

/** Hours ahead of UTC in winter, then what the service tells. */
const CITIES = `
-8|49.2497|-123.1193|Vancouver|British Columbia|Canada|CA
-6|41.8500|-87.6500|Chicago|Illinois|United States|US
-5|43.6547|-79.3623|Toronto|Ontario|Canada|CA
0|51.5085|-0.1257|London|England|United Kingdom|GB
1|52.5244|13.4105|Berlin|Land Berlin|Germany|DE
3|24.6877|46.7219|Riyadh|Riyadh Region|Saudi Arabia|SA
4|25.0772|55.3093|Dubai|Dubai|United Arab Emirates|AE
5|24.8608|67.0104|Karachi|Sindh|Pakistan|PK
5.5|28.6519|77.2315|Delhi|Delhi|India|IN
8|3.1412|101.6865|Kuala Lumpur|Kuala Lumpur|Malaysia|MY
10|-33.8678|151.2073|Sydney|New South Wales|Australia|AU`
  .trim()
  .split('\n')
  .map((row) => {
    const [hours, latitude, longitude, city, region, country, country_code] = row.split('|');
    return { hours: Number(hours), answer: { latitude, longitude, city, region, country, country_code } };
  });

/** The clocks of both halves of the earth show their winter at its smallest. */
function winterHours(): number {
  const year = new Date().getFullYear();
  return Math.min(...[0, 6].map((month) => -new Date(year, month, 1).getTimezoneOffset() / 60));
}

export const place: Service = ({ service, path }) => {
  if (service !== 'place' || path !== '/v1/ip/geo.json') return undefined;
  const own = winterHours();
  const distance = ({ hours }: (typeof CITIES)[number]) => Math.abs(hours - own);
  return { body: CITIES.reduce((best, city) => (distance(city) < distance(best) ? city : best)).answer };
};
