import { expect, it } from 'vitest';
import { type History, watchSteps } from './steps.ts';

/**
 * A viewer's way in short: "a1" is entry 1 on site a, a new one when it wasn't there; "!" a press in the page; "<" and
 * ">" Back and Forward; "." a while without anything. Gives the entries where he was led, 0 for out.
 */
function walk(way: string): number[] {
  const steps = watchSteps();
  const led: number[] = [];
  let now = 0;
  let history: History = { currentIndex: -1, entries: [] };
  for (const word of way.split(' ')) {
    now += 100;
    if (word === '!') steps.acted();
    else if (word === '.') now += 60_000;
    else if (word === '<' || word === '>') {
      const id = steps.next(history, word === '<' ? 'back' : 'forward') ?? 0;
      led.push(id);
      if (!id) continue;
      steps.go(id);
      history = { ...history, currentIndex: history.entries.findIndex((entry) => entry.id === id) };
    } else {
      const [site, id] = [word[0], Number(word.slice(1))];
      const before = history.entries.slice(0, history.currentIndex + 1);
      history = {
        currentIndex: before.length,
        entries: [...before, { id, url: `https://${site}.example/${id}` }],
      };
    }
    steps.look(history, now);
  }
  return led;
}

it.each<[string, way: string, led: number[]]>([
  ['goes back page by page, and forward', 'a1 ! a2 ! b3 < < < > >', [2, 1, 0, 2, 3]],
  ['passes over what sent the viewer on', 'a1 ! b2 b3 ! a4 < < <', [3, 1, 0]],
  ['leads out of a page that goes on for ever', 'a1 a2 a3 a4 a5 <', [0]],
  ['leaves the site of a page that sends him on again', 'a1 ! b2 ! b3 ! b4 ! b5 < b6 < <', [4, 1, 0]],
  ['stays on the site of a page that goes on after a while', 'a1 ! a2 ! a3 < . a4 < <', [2, 1, 0]],
])('%s', (_name, way, led) => {
  expect(walk(way)).toEqual(led);
});
