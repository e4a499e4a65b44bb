// How long the highlight takes to move, among as many elements as a full screen has, and in a very long list.
import { startProgram } from '../test/program.ts';
import { openAlone } from '../test/screen.ts';
import { median, report } from './report.ts';

const MOVES = 100;
/** Back to where it began, so that it never stands at an edge. */
const ROUND = ['down', 'right', 'up', 'left'] as const;

const program = await startProgram();
await openAlone(program, "import '../../test/frame.page.ts';");
for (const [count, columns, limit] of [
  [500, 25, 4],
  [8000, 1, 16],
] as const) {
  const times = await program.page.evaluate(
    async ({ count, columns, moves, round }) => {
      const { h, focus, dispatch, screen } = screenFrame;
      const style = `display: grid; grid-template-columns: repeat(${columns}, 1fr); height: 100%; overflow: auto`;
      const names = Array.from({ length: count }, (_, index) => `Channel ${index}`);
      const tiles = names.map((name) =>
        h('button.tile', { focus: true }, h('span.tile-label', h('bdi.line', name))),
      );
      screen.replaceChildren(h('div.scroll', { style }, tiles));
      focus(tiles[0]);
      const times: number[] = [];
      for (let move = 0; move < moves; move += 1) {
        await new Promise((next) => requestAnimationFrame(() => setTimeout(next)));
        const begin = performance.now();
        dispatch(columns > 1 ? round[move % round.length]! : 'down');
        times.push(performance.now() - begin);
      }
      return times;
    },
    { count, columns, moves: MOVES, round: ROUND },
  );
  report({ what: `the highlight moves among ${count} elements`, value: median(times), unit: 'ms', limit });
}
await program.stop();
