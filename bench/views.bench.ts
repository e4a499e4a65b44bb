// How long a foreign page takes to show in a view of its own, beside the same page in a view that is there.
import { startStandIn } from '../standin/server.ts';
import { startProgram } from '../test/program.ts';
import { openAlone } from '../test/screen.ts';
import { median, report } from './report.ts';

const RUNS = 15;

/**
 * Only the service "maker" gets an answer here, a page with nothing but a title, so the times show
 * the cost of the view and hardly that of the page.
 */
const standIn = await startStandIn([
  ({ service }) =>
    service === 'maker'
      ? { headers: { 'content-type': 'text/html' }, body: '<title>page</title>' }
      : undefined,
]);
const program = await startProgram({ standIn });
// Listening for "ready" comes before the act, so that a quick page can't be missed. The first act
// puts the new view into the document, the second loads the same address in it again.
await openAlone(
  program,
  `import { createWebView } from '../shell/webview.ts';
  const ADDRESS = 'https://maker.standin.test/';
  /** Milliseconds until the page's document is there, in a new view and then once more in the same. */
  globalThis.measure = async () => {
    const view = createWebView({ partition: 'persist:pages', src: ADDRESS });
    view.element.style.cssText = 'position: fixed; inset: 0';
    const times = [];
    for (const act of [() => document.body.append(view.element), () => view.navigate(ADDRESS)]) {
      const start = performance.now();
      await new Promise((done) => {
        view.on('ready', done);
        act();
      });
      times.push(performance.now() - start);
    }
    view.remove();
    return times;
  };`,
);
const times: number[][] = [];
for (let run = 0; run < RUNS; run += 1) times.push(await program.page.evaluate<number[]>('measure()'));
/**
 * Each run gives a pair, new view first. Pairs of [300, 50], [310, 40] and [320, 60] give medians
 * of 310 and 50, and so a ratio of 6.2.
 */
const [opening = 0, loading = 0] = [0, 1].map((place) => median(times.map((pair) => pair[place] ?? 0)));
report({ what: 'a foreign page in a new view', value: opening, unit: 'ms', limit: 400 });
report({
  what: 'beside the same page in a view that is there',
  value: opening / loading,
  unit: '×',
  limit: 8,
});

await program.stop();
await standIn.close();
