/*
 * Tests movement and ghost rules on bare objects, with no page or match. Movers, players and
 * ghosts are put on known cells, changed in place by calls such as `advance`, `steer` or
 * `stepClock`, and then read back. Many expected cells and distances come from the drawing of the
 * maze, so a change to that drawing moves them too.
 */
import { describe, expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  DIFFS,
  frighten,
  frightFor,
  type Ghost,
  ghostChoose,
  ghostTarget,
  placeGhosts,
  playerSpeed,
  stepClock,
} from './ghosts.ts';
import {
  advance,
  D,
  EXIT,
  exitMap,
  freshDots,
  homeMap,
  isOpen,
  type Mover,
  NONE,
  posOf,
  reverse,
  type Way,
} from './maze.ts';
import { type Player, placePlayer, playerChoose, steer } from './player.ts';

const mover = (x: number, y: number, dir: Mover['dir'], t = 0): Mover => ({ x, y, dir, t });
const keep = () => {};

describe('the maze', () => {
  it('holds 146 dots and 4 orbs, and walls where nothing leads', () => {
    const dots = freshDots();
    expect([1, 2].map((kind) => dots.filter((dot) => dot === kind).length)).toEqual([146, 4]);
    // (0, 7) and (18, 11) are blank in the drawing, but no way from the start reaches them, so
    // they count as wall. Column −1 wraps to 18, the other end of row 9, and a door is not open
    // ground.
    expect([isOpen(0, 7), isOpen(18, 11), isOpen(0, 9), isOpen(-1, 9), isOpen(9, 8)]).toEqual([
      false,
      false,
      true,
      true,
      false,
    ]);
    // Home is two steps from the exit cell, through the door, and has no other way out: 24 + 2 =
    // 26.
    expect([Math.max(...homeMap), Math.max(...exitMap)]).toEqual([26, 24]);
  });

  it('runs on at its sides, and lets a mover turn round anywhere', () => {
    const one = mover(0, 9, D.left);
    advance(one, 0.5, keep);
    expect(posOf(one).x).toBe(-0.5);
    advance(one, 0.5, keep);
    expect([one.x, one.t]).toEqual([18, 0]);
    const other = mover(5, 3, D.right, 0.3);
    reverse(other);
    expect([other.x, other.t, other.dir, posOf(other).x]).toEqual([6, 0.7, D.left, expect.closeTo(5.3)]);
  });
});

describe('the player', () => {
  it.each([
    ['just after an opening', 0.17, true],
    ['too late', 0.18, false],
  ])('turns %s', (_, t, isTaken) => {
    const player: Player = { ...placePlayer(), x: 4, y: 3, dir: D.right, face: D.right, t };
    steer(player, D.down);
    const { dir }: { dir: Way } = player;
    expect([dir === D.down, player.want]).toEqual([isTaken, D.down]);
  });

  it('keeps a wanted way until it opens, and stops where none is open', () => {
    const player = { ...placePlayer(), x: 2, y: 3, dir: D.right, face: D.right };
    steer(player, D.up);
    // Above (3, 3) is wall, so the wish waits; at (4, 3) it opens, and the last 0.5 is spent on
    // the way up, with the cell still (4, 3).
    advance(player, 2.5, playerChoose);
    expect([player.x, player.y, player.dir]).toEqual([4, 3, D.up]);
    advance(player, 9, playerChoose);
    expect([player.x, player.y, player.dir]).toEqual([4, 1, NONE]);
  });
});

describe('the ghosts', () => {
  const ghostAt = (id: number, x: number, y: number): Ghost => ({
    ...placeGhosts(DIFFS[1]!, 1)[id]!,
    x,
    y,
    mode: 'normal',
    dir: D.left,
  });
  const prey = { x: 9, y: 15, face: D.left };

  it('each aim in their own way', () => {
    const blaze = { x: 5, y: 13 };
    const aims = (id: number, x = 1, y = 1) => ghostTarget(ghostAt(id, x, y), blaze, prey, 1);
    // Ghost 1 aims four cells ahead of the player: 9 − 4 = 5. For ghost 2 the cell two ahead, (7,
    // 15), is mirrored from blaze: 2 · 7 − 5 = 9 and 2 · 15 − 13 = 17.
    expect([aims(0), aims(1), aims(2), aims(3)]).toEqual([
      { x: 9, y: 15 },
      { x: 5, y: 15 },
      { x: 9, y: 17 },
      { x: 9, y: 15 },
    ]);
    // Shy within eight cells, that distance included.
    expect([aims(3, 1, 15), aims(3, 1, 14)]).toEqual([
      { x: 1, y: 22 },
      { x: 9, y: 15 },
    ]);
    expect(ghostTarget(ghostAt(0, 1, 1), blaze, prey, 2)).toEqual({ x: 17, y: -2 });
  });

  it('rest and hunt in turn, and only those outside turn round', () => {
    const ghosts = placeGhosts(DIFFS[1]!, 1);
    const clock = { phaseIx: 0, phaseT: 0, frightT: 0, frightMax: 0 };
    for (let step = 0; step < 71; step += 1) stepClock(clock, ghosts, DIFFS[1]!, 0.1);
    expect([clock.phaseIx, ghosts[0]!.dir, ghosts[1]!.dir]).toEqual([1, D.right, NONE]);
    frighten(clock, ghosts, 1);
    // The fright of 1 second is checked at about 0.9 and 1.1, not at 1, because ten steps of 0.1
    // need not add up to exactly 1. `phaseT` still at 0 shows that the phase waits meanwhile.
    for (let step = 0; step < 9; step += 1) stepClock(clock, ghosts, DIFFS[1]!, 0.1);
    expect([clock.phaseT, ghosts.every(({ scared }) => scared)]).toEqual([0, true]);
    for (let step = 0; step < 2; step += 1) stepClock(clock, ghosts, DIFFS[1]!, 0.1);
    expect(ghosts.some(({ scared }) => scared)).toBe(false);
  });

  it('find home as eyes and come out again to hunt', () => {
    const ghost: Ghost = { ...ghostAt(2, 1, 19), mode: 'eyes', dir: NONE };
    const choice = { target: () => prey, random: rng(1), wander: 0 };
    const seen = new Set<string>();
    // A distance of 1 from the middle of a cell ends in the middle of the next, so `seen` misses
    // no cell on the way. The bound of 60 ends the loop if the ghost gets stuck.
    for (let step = 0; step < 60 && ghost.mode !== 'normal'; step += 1) {
      advance(ghost, 1, (one) => ghostChoose(one, choice));
      seen.add(`${ghost.mode} ${ghost.x} ${ghost.y}`);
    }
    expect([ghost.mode, seen.has('leave 9 9'), seen.has(`normal ${EXIT.x} ${EXIT.y}`)]).toEqual([
      'normal',
      true,
      true,
    ]);
  });

  it('are as fast as each skill and level says', () => {
    const [, normal, hard, pro] = DIFFS;
    expect([playerSpeed(normal!, 1), playerSpeed(normal!, 5), frightFor(normal!, 5)]).toEqual([
      7.2,
      9,
      expect.closeTo(3.8),
    ]);
    expect([playerSpeed(normal!, 9), playerSpeed(hard!, 8), playerSpeed(pro!, 8)]).toEqual([
      10.5, 10.5, 10.5,
    ]);
  });
});
