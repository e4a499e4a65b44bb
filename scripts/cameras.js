// Fetches the public lists of traffic cameras that come with the program: node scripts/cameras.js
// Without a connection the lists stay as they are; an empty one counts as none.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { ROOT } from './root.js';

const LIMIT_MS = 60_000;
/** The program takes a shorter list for none. */
const FEWEST = 100;

/** @typedef {readonly (string | number)[]} Row as `CameraRow` in src/ui/info/traffic/highway.ts */

const round = (/** @type {number} */ degrees) => Number(degrees.toFixed(4));

/** Each service's list, and how its reply becomes rows. @type {Record<string, { url: string, rows: (reply: any) => Row[] }>} */
const SERVICES = {
  ontario: {
    url: 'https://511on.ca/api/v2/get/cameras?format=json',
    rows: (/** @type {any[]} */ places) =>
      places.flatMap(({ Latitude, Longitude, Location, Views }) =>
        Views.filter((/** @type {any} */ { Status }) => Status === 'Enabled').map(
          (/** @type {any} */ { Url, Description }) => [
            Number(/\d+$/.exec(Url)?.[0]),
            round(Latitude),
            round(Longitude),
            Views.length > 1 && Description ? `${Location} · ${Description}` : Location,
          ],
        ),
      ),
  },
  london: {
    url: 'https://api.tfl.gov.uk/Place/Type/JamCam',
    rows: (/** @type {any[]} */ cameras) =>
      cameras.flatMap(({ lat, lon, commonName, additionalProperties }) => {
        const property = (/** @type {string} */ name) =>
          additionalProperties.find((/** @type {any} */ { key }) => key === name)?.value;
        if (property('available') === 'false') return [];
        return [[property('imageUrl'), round(lat), round(lon), commonName, 'tfl']];
      }),
  },
  finland: {
    url: 'https://tie.digitraffic.fi/api/weathercam/v1/stations',
    rows: ({ features }) =>
      features.flatMap((/** @type {any} */ { geometry, properties }) => {
        const view = properties.presets.find((/** @type {any} */ { inCollection }) => inCollection);
        if (!view || properties.collectionStatus?.startsWith('REMOVED')) return [];
        const [longitude, latitude] = geometry.coordinates;
        const picture = `https://weathercam.digitraffic.fi/${view.id}.jpg`;
        return [[picture, round(latitude), round(longitude), properties.name.replaceAll('_', ' '), 'fi']];
      }),
  },
};

/** @param {string} name @returns {Promise<Row[]>} */
async function load(name) {
  const { url, rows } = SERVICES[name] ?? { url: '', rows: () => [] };
  const reply = await fetch(url, { signal: AbortSignal.timeout(LIMIT_MS) }).catch(({ message, cause }) => {
    throw new Error(`no connection to ${new URL(url).host} (${cause?.message ?? message})`);
  });
  if (!reply.ok) throw new Error(`${url} answered ${reply.status}`);
  // What lacks its picture or its place is no camera.
  return rows(await reply.json()).filter((row) => row.every((field) => field || field === 0));
}

/** One row a line, so that a change shows what has changed. @param {string} file @param {string[]} names */
async function write(file, names) {
  try {
    const rows = (await Promise.all(names.map(load))).flat();
    if (rows.length <= FEWEST) throw new Error(`only ${rows.length} cameras`);
    const lines = rows.map((row) => JSON.stringify(row)).join(',\n');
    writeFileSync(join(ROOT, 'src/ui/info/traffic/cameras', file), `[\n${lines}\n]\n`);
    console.log(`${file}: ${rows.length} cameras`);
  } catch (error) {
    console.error(`${file} stays as it is: ${error}`);
    process.exitCode = 1;
  }
}

await write('on511-cameras.json', ['ontario']);
await write('world-cameras.json', ['london', 'finland']);
