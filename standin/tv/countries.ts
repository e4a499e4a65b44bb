// The countries whose television the stand-in makes up: how many channels, in which languages, and the words
// that channels there are named with.

export interface Country {
  /**
   * The key that other tables use for a country: the guide compares it with === to the keys of its
   * per-country counts, and the featured rows are filed under the same codes, so a code changed
   * here has to change there too.
   */
  code: string;
  title: string;
  /** The first one is spoken by most channels. */
  languages: readonly string[];
  channels: number;
}

/**
 * One country to a line, its cells parted by "|": code, title, languages parted by commas, number
 * of channels. There must be no spaces around the separators, as the parser trims only the ends of
 * the whole text and not the cells. These five codes are the ones that the guide and the featured
 * channels refer to.
 */
const FIRST = `
pk|Pakistan|Urdu,Punjabi,Sindhi,Pashto|190
in|India|Hindi,Tamil,Telugu,Malayalam,Bengali,Panjabi,Kannada,Urdu|800
ca|Canada|English,French|290
uk|United Kingdom|English|420
us|United States|English,Spanish|1620`;

/**
 * The line break right after the opening backtick is needed: it parts this table from the last row
 * of FIRST when the two are joined. Without it the row for "us" would end in "1620ae", its number
 * would turn into NaN, and the first country here would be lost. Rows are sorted by code.
 */
const OTHERS = `
ae|United Arab Emirates|Arabic,English|90
af|Afghanistan|Dari,Pashto|70
al|Albania|Albanian|70
am|Armenia|Armenian|30
ao|Angola|Portuguese|14
ar|Argentina|Spanish|250
at|Austria|German|70
au|Australia|English|130
az|Azerbaijan|Azerbaijani|40
ba|Bosnia and Herzegovina|Bosnian|45
bd|Bangladesh|Bengali|75
be|Belgium|Dutch,French|70
bf|Burkina Faso|French|14
bg|Bulgaria|Bulgarian|60
bh|Bahrain|Arabic|14
bj|Benin|French|12
bn|Brunei|Malay|6
bo|Bolivia|Spanish|75
br|Brazil|Portuguese|300
by|Belarus|Russian,Belarusian|25
bz|Belize|English|6
cd|DR Congo|French|30
cg|Congo|French|8
ch|Switzerland|German,French,Italian|50
ci|Ivory Coast|French|18
cl|Chile|Spanish|190
cm|Cameroon|French,English|28
cn|China|Chinese|300
co|Colombia|Spanish|170
cr|Costa Rica|Spanish|60
cu|Cuba|Spanish|12
cv|Cape Verde|Portuguese|5
cy|Cyprus|Greek,Turkish|28
cz|Czechia|Czech|60
de|Germany|German|330
dj|Djibouti|French,Arabic|4
dk|Denmark|Danish|32
do|Dominican Republic|Spanish|160
dz|Algeria|Arabic|40
ec|Ecuador|Spanish|95
ee|Estonia|Estonian|14
eg|Egypt|Arabic|90
es|Spain|Spanish,Catalan|330
et|Ethiopia|Amharic|22
fi|Finland|Finnish|20
fj|Fiji|English|4
fr|France|French|290
ga|Gabon|French|5
ge|Georgia|Georgian|32
gh|Ghana|English|45
gm|Gambia|English|5
gn|Guinea|French|9
gr|Greece|Greek|125
gt|Guatemala|Spanish|55
gy|Guyana|English|5
hk|Hong Kong|Chinese,English|35
hn|Honduras|Spanish|75
hr|Croatia|Croatian|40
ht|Haiti|French|40
hu|Hungary|Hungarian|60
id|Indonesia|Indonesian|210
ie|Ireland|English|20
il|Israel|Hebrew|40
iq|Iraq|Arabic,Kurdish|100
ir|Iran|Persian|170
is|Iceland|Icelandic|8
it|Italy|Italian|300
jm|Jamaica|English|12
jo|Jordan|Arabic|34
jp|Japan|Japanese|95
ke|Kenya|English,Swahili|36
kg|Kyrgyzstan|Kyrgyz,Russian|14
kh|Cambodia|Khmer|22
kr|South Korea|Korean|100
kw|Kuwait|Arabic|20
kz|Kazakhstan|Kazakh,Russian|55
la|Laos|Lao|9
lb|Lebanon|Arabic|36
lk|Sri Lanka|Sinhala,Tamil|36
lr|Liberia|English|4
lt|Lithuania|Lithuanian|18
lu|Luxembourg|French,German|8
lv|Latvia|Latvian,Russian|14
ly|Libya|Arabic|20
ma|Morocco|Arabic,French|26
md|Moldova|Romanian|32
me|Montenegro|Montenegrin|16
mg|Madagascar|French|8
mk|North Macedonia|Macedonian|40
ml|Mali|French|9
mm|Myanmar|Burmese|20
mn|Mongolia|Mongolian|30
mo|Macao|Chinese,Portuguese|8
mr|Mauritania|Arabic|5
mt|Malta|Maltese,English|9
mu|Mauritius|English,French|8
mv|Maldives|Dhivehi|8
mw|Malawi|English|5
mx|Mexico|Spanish|270
my|Malaysia|Malay,English|40
mz|Mozambique|Portuguese|8
na|Namibia|English|5
ne|Niger|French|5
ng|Nigeria|English|75
ni|Nicaragua|Spanish|28
nl|Netherlands|Dutch|215
no|Norway|Norwegian|24
np|Nepal|Nepali|30
nz|New Zealand|English|36
om|Oman|Arabic|10
pa|Panama|Spanish|25
pe|Peru|Spanish|230
ph|Philippines|English,Tagalog|50
pl|Poland|Polish|110
ps|Palestine|Arabic|24
pt|Portugal|Portuguese|50
py|Paraguay|Spanish|55
qa|Qatar|Arabic,English|24
ro|Romania|Romanian|125
rs|Serbia|Serbian|80
ru|Russia|Russian|300
rw|Rwanda|English,French|9
sa|Saudi Arabia|Arabic|60
sd|Sudan|Arabic|14
se|Sweden|Swedish|36
sg|Singapore|English,Chinese|14
si|Slovenia|Slovenian|32
sk|Slovakia|Slovak|55
sn|Senegal|French|32
so|Somalia|Somali|16
sr|Suriname|Dutch|9
sv|El Salvador|Spanish|50
sy|Syria|Arabic,Kurdish|26
td|Chad|French,Arabic|4
tg|Togo|French|7
th|Thailand|Thai|75
tj|Tajikistan|Tajik|8
tm|Turkmenistan|Turkmen|7
tn|Tunisia|Arabic|16
tr|Turkey|Turkish|290
tt|Trinidad and Tobago|English|14
tw|Taiwan|Chinese|55
tz|Tanzania|Swahili|18
ua|Ukraine|Ukrainian|140
ug|Uganda|English|24
uy|Uruguay|Spanish|50
uz|Uzbekistan|Uzbek|30
ve|Venezuela|Spanish|95
vn|Vietnam|Vietnamese|90
ye|Yemen|Arabic|16
za|South Africa|English,Afrikaans|36
zm|Zambia|English|7
zw|Zimbabwe|English|5`;

/**
 * Parsed once, when the module loads, and kept in the order of the rows, with those of FIRST in
 * front. The trim takes away the line break that FIRST begins with; otherwise the list would open
 * with a country made from a blank line.
 */
export const COUNTRIES: readonly Country[] = (FIRST + OTHERS)
  .trim()
  .split('\n')
  .map((line) => {
    // Cells are taken by position, so a "|" inside a title would shift all that follow it. The
    // number has no default: a row without its last cell gets NaN channels instead of raising an
    // error.
    const [code = '', title = '', languages = '', channels] = line.split('|');
    // "Urdu,Punjabi,Sindhi,Pashto" becomes a list of four with Urdu first, and the text "190"
    // becomes the number 190.
    return { code, title, languages: languages.split(','), channels: Number(channels) };
  });
