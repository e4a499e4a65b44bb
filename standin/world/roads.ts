// Traffic cameras over made-up roads around Toronto: the list of the day, and what each sees.
import type { Service } from '../server.ts';
import { chanceOf } from '../tv/chance.ts';
import { drawRoad } from './roadscene.ts';

const ROADS = ['Lakeside Parkway', 'Northline Highway', 'Harbour Drive', 'Maple Ridge Road', 'Old Mill Way'];
const CROSSINGS = [
  'Ferry Street',
  'Orchard Avenue',
  'Chapel Lane',
  'Kingfisher Bridge',
  'Station Road',
  'Willow Creek',
  'Quarry Hill',
  'Market Square',
  'Granary Street',
  'Heron Valley',
  'Lighthouse Drive',
  'Windmill Corner',
];
const VIEWS = ['Looking North', 'Looking South'];
const TORONTO = { latitude: 43.65, longitude: -79.36 };

/**
 * The road's name is the key for all its draws, and they are taken in the order of CROSSINGS, so a
 * crossing put in the middle moves those after it.
 */
function rowsOf(road: string): [number, number, string][] {
  const chance = chanceOf(road);
  // Half a degree at most: all within an hour's drive.
  const near = (middle: number) => Number((middle + (chance.below(1000) - 500) / 1000).toFixed(4));
  return CROSSINGS.flatMap((crossing) => {
    // Drawn once for each crossing, outside the loop over the views, so both views share one spot.
    // A draw of 730 puts the latitude at 43.65 + 0.23 = 43.88.
    const [latitude, longitude] = [near(TORONTO.latitude), near(TORONTO.longitude)];
    return VIEWS.map((view): [number, number, string] => [
      latitude,
      longitude,
      `${road} at ${crossing} · ${view}`,
    ]);
  });
}

export const roads: Service = ({ service, path }) => {
  // 5 roads, 12 crossings and 2 views make 120 rows, numbered from 1. The number is the place in
  // the list, so reordering the names renumbers the cameras.
  if (service === 'downloads' && path === '/build/results/on511-daily/cameras.json')
    return { body: ROADS.flatMap(rowsOf).map((row, index) => [index + 1, ...row]) };
  // Both forms of address end in the camera's number. It stays a string, as it is the key for the
  // picture, and it isn't checked against the list.
  const camera = service === 'roads' && /^\/(?:map\/Cctv\/|transportation\/.*\/loc)(\d+)/.exec(path)?.[1];
  if (!camera) return undefined;
  return { headers: { 'content-type': 'image/svg+xml' }, body: drawRoad(camera, new Date()) };
};
