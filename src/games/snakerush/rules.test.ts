/*
 * Checks the rules of a run without a page or a real clock. Each test opens a run through start,
 * which owns the time, sets the state it needs right on the run, and then lets the snake take
 * counted steps. What the listener hears is gathered as words in told, so the order of events can
 * be compared as well. The runs use seeded or fixed chance and come out the same each time.
 */
import { describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import type { Direction, Point } from '../kit/input.ts';
import { boardFor, demoThink, keyOf, type Mode, mazeRocks, openRun, type Run } from './rules.ts';

const WIDE = boardFor(1920, 1080);
const TALL = boardFor(1080, 1920);
/**
 * A corner off the snake's path, for food that must not be eaten.
 */
const FAR = { x: 0, y: 0, born: 0 };

/** A run whose steps are counted, with food where the test wants it. */
function start(mode: Mode = 'classic', more: Partial<Run> = {}, random = rng(1)) {
  let time = 0;
  const told: string[] = [];
  const snake = openRun({
    mode,
    board: WIDE,
    best: 0,
    random,
    now: () => time,
    listener: {
      ate: (_, points) => void told.push(String(points)),
      faster: () => void told.push('faster'),
      starCame: () => void told.push('star'),
    },
  });
  // The cast lifts the read-only type. It is the very object that the rules work on, so whatever a
  // test assigns counts from the next step.
  const run = snake.run as Run;
  Object.assign(run, more);
  return {
    run,
    told,
    turn: (...ways: Direction[]) => ways.map(snake.turn),
    step(steps = 1, think?: typeof demoThink): Point {
      for (let step = 0; step < steps; step += 1) {
        time += run.stepT;
        // The tiny extra makes up for rounding when step times are added and subtracted, so that
        // each call takes exactly one step.
        snake.advance(run.stepT + 1e-9, think);
      }
      return run.body[0]!;
    },
    wait(seconds: number): void {
      time += seconds;
      snake.fade();
    },
    /** Puts food before the head, and eats it. */
    eat(food: 'apple' | 'star' = 'apple'): void {
      // Works only while the snake heads right and the cell before it is free.
      const { x, y } = run.body[0]!;
      run[food] = { x: x + 1, y, born: time };
      if (food === 'star') run.apple = FAR;
      this.step();
    },
  };
}

describe('two turns may wait', () => {
  // The snake starts with its head at 5, 7 and heads right. Up and then right lead over 5, 6 to 6,
  // 6. In the second row down is refused because it is compared with the waiting up, not with the
  // way the snake still runs.
  it.each<[string, Direction[], boolean[], Point]>([
    ['each takes a step of its own', ['up', 'right'], [true, true], { x: 6, y: 6 }],
    [
      'neither turns the snake back onto itself',
      ['left', 'up', 'down'],
      [false, true, false],
      { x: 5, y: 5 },
    ],
    ['a third one is refused', ['down', 'left', 'up'], [true, true, false], { x: 4, y: 8 }],
  ])('%s', (_, ways, taken, head) => {
    const snake = start();
    expect(snake.turn(...ways)).toEqual(taken);
    expect(snake.step(2)).toEqual(head);
  });
});

describe('the edge', () => {
  it.each<[Mode, boolean, Point]>([
    ['classic', true, { x: 23, y: 7 }],
    ['wrap', false, { x: 0, y: 7 }],
  ])('in %s', (mode, isOver, head) => {
    // From column 5, 18 steps reach the last column, 23. The 19th is a crash that leaves the head
    // there, or with no walls goes on to 24 % 24 = 0.
    const snake = start(mode);
    expect([snake.step(19), snake.run.isOver]).toEqual([head, isOver]);
  });

  it('leaves a maze open from the start to the post, on both boards', () => {
    // On the wide board two bars of 12, four angles of 5 and a post of 3 make 47; on the tall one
    // the bars have 9 each. A set counts shared cells once, so the sums also prove that no rocks
    // overlap.
    for (const [board, count] of [
      [WIDE, 47],
      [TALL, 41],
    ] as const) {
      const rocks = new Set(mazeRocks(board).map((rock) => keyOf(board, rock)));
      expect(rocks.size).toBe(count);
      const path = Array.from({ length: board.cols - 6 }, (_, x) => ({
        x: x + 2,
        y: Math.floor(board.rows / 2),
      }));
      expect(path.filter((cell) => rocks.has(keyOf(board, cell)))).toEqual([]);
    }
  });
});

it.each([
  ['may follow its own tail', FAR, false],
  ['runs into it while it grows', { x: 4, y: 7, born: 0 }, true],
])('%s', (_, star, isOver) => {
  // The head goes to 4, 7 and then to 3, 7, where the tail lies at first. Normally the tail leaves
  // in the first step. A star at 4, 7 makes the snake grow, so the tail stays and is hit.
  const body = [
    [5, 7],
    [5, 8],
    [4, 8],
    [3, 8],
    [3, 7],
  ].map(([x = 0, y = 0]) => ({ x, y }));
  const snake = start('classic', { body, dir: 'up', apple: FAR, star });
  snake.turn('left');
  snake.step(2);
  expect(snake.run.isOver).toBe(isOver);
});

describe('food', () => {
  it('pays more when it comes fast, and less again after a while', () => {
    const snake = start();
    for (let apples = 0; apples < 4; apples += 1) snake.eat();
    snake.eat('star');
    snake.wait(4.5);
    snake.eat();
    // The star is the fifth quick meal: 50 times 5. The wait and one more step exceed 4.5 seconds,
    // so the multiplier falls back to 1, and this fifth apple also shortens the step.
    expect(snake.told).toEqual(['10', '20', '30', '40', '250', '10', 'faster']);
  });

  it('makes the snake longer: an apple by one cell, a star by three, an apple right after it by none', () => {
    const snake = start();
    const lengths = (['apple', 'star', 'apple'] as const).map((food) => {
      snake.eat(food);
      return snake.run.body.length;
    });
    snake.step(3);
    // The star gives one cell at once and owes two. The apple's step pays one of these and adds
    // none of its own, so a single cell is left for the three steps after it.
    expect([...lengths, snake.run.body.length]).toEqual([5, 6, 7, 8]);
  });

  it('comes with a star at every sixth apple, which fades', () => {
    const snake = start();
    for (let apples = 0; apples < 6; apples += 1) snake.eat();
    expect(snake.told.at(-1)).toBe('star');
    snake.wait(7.9);
    expect(snake.run.star).toBeDefined();
    snake.wait(0.2);
    expect(snake.run.star).toBeUndefined();
  });

  it('is there whatever chance says', () => {
    // Always the snake's head.
    const numbers = [5.5 / WIDE.cols, 7.5 / WIDE.rows];
    let draws = 0;
    const { run } = start('classic', {}, () => numbers[draws++ % 2]!);
    expect(run.apple).toBeDefined();
    expect(run.body).not.toContainEqual({ x: run.apple?.x, y: run.apple?.y });
  });
});

it.each<Mode>(['classic', 'wrap', 'maze'])('finds its food by itself: %s', (mode) => {
  const snake = start(mode);
  snake.step(600, demoThink);
  expect(snake.run.apples).toBeGreaterThan(20);
});
