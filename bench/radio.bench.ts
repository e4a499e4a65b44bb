// The radio with a country of as many stations as it ever asks for: how long they take to be sorted into its regions
// and towns, and how quickly the highlight moves among all of them.

import { match, placesOf, type Region } from '../src/ui/radio/page/stations/matching.ts';
import table from '../src/ui/radio/page/stations/places.json' with { type: 'json' };
import { clean, type Listed, slim } from '../src/ui/radio/page/stations/station.ts';
import { search } from '../standin/radio/stations.ts';
import { startStandIn } from '../standin/server.ts';
import { SERVICES } from '../standin/services.ts';
import { startProgram, until } from '../test/program.ts';
import { keys, measure } from './presses.ts';
import { median, report, times } from './report.ts';

const answer = JSON.stringify(search(new URLSearchParams('countrycode=US&limit=2500')));
const stations = (JSON.parse(answer) as Listed[]).map(slim);
const regions = table.places.US as unknown as Region[];

const [reading = [], matching = []] = times(
  15,
  () => clean(JSON.parse(answer)).map(slim),
  () => {
    const steps = match(stations, placesOf(regions));
    while (!steps.next().done);
  },
);
report({
  what: `${stations.length} stations matched to their places`,
  value: median(matching),
  unit: 'ms',
  limit: 100,
});
// All else is done in small steps.
report({ what: 'their list read, while a key would wait', value: median(reading), unit: 'ms', limit: 33 });

const standIn = await startStandIn(SERVICES);
const program = await startProgram({ standIn });
const { page } = program;
await page.locator('.btn.bar', { hasText: 'Radio' }).click({ timeout: 60_000 });
const frame = await until(() => page.frames().find((frame) => frame.url().includes('/radio/')), 'the radio');
await frame.locator('[data-nav=places]').click();
await frame.locator('[data-id=US]').click();
await frame.locator('[data-id=all]').click();
await frame.locator('.station .channel-name').first().waitFor();
// The grid grows whenever its last tile is lit.
const tiles = frame.locator('.station');
while ((await tiles.count()) < 1800) await tiles.last().dispatchEvent('pointerdown');
const drawn = await tiles.count();
await measure(frame, `from row to row in a grid of ${drawn} stations`, ...keys('ArrowUp', 'ArrowDown'));
await program.stop();
await standIn.close();
