// A game in play: rounds, turns, tiles that are laid and drawn, and the computer's steps.

import type { Random } from '../base/chance.ts';
import { after, now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import type { Family } from '../shared/family/family.ts';
import { burst, float } from '../shared/family/stage.ts';
import { openFlights } from '../shared/table/flights.ts';
import { heldPlace, layout, rivalPlace } from './layout.ts';
import { centreOf, lastPlace, linePlaces, type Place, wordPlace } from './places.ts';
import {
  deal,
  type End,
  emptyLine,
  endValue,
  fits,
  fitsAt,
  type Line,
  lay,
  leaderOf,
  type Outcome,
  outcomeOf,
  sortHand,
  type Tile,
} from './rules.ts';
import { chooseMove } from './tv.ts';

/** Seconds. */
const [LAY_S, DRAW_S, PASS_S] = [0.45, 0.4, 0.7] as const;
/** The panel at the end of a round can't be left before. */
export const PANEL_S = 1.2;
/** It comes when the last tile has been seen, and what the others had left. */
const WAITS_S = { out: 1.7, blocked: 1.2 } as const;

export interface Match {
  hands: Tile[][];
  boneyard: Tile[];
  line: Line;
  scores: number[];
  seat: number;
  round: number;
  phase: 'idle' | 'cover' | 'turn' | 'moving' | 'round';
  /** The highlight: a place in the hand, or behind its last tile for the button. And the end that is meant. */
  at: number;
  end: End;
  /** Who plays now has just passed. */
  passed: boolean;
  /** The last tile that came down: when, whose it was, and how many tiles from the middle, to the left below 0. */
  landed?: { at: number; seat: number; step: number; isDouble: boolean };
  /**
   * A round that is over. `out` when somebody had no tile left. `age` is that of its panel, which `waits` so many
   * seconds before it comes.
   */
  outcome?: Outcome & { age: number; waits: number; out: boolean };
}

interface Moving {
  tile: Tile;
  /** Where it comes to lie on the table. Otherwise it goes to a hand. */
  place?: Place;
}

interface MatchOptions {
  family: Family;
  random: Random;
  ended(): void;
}

export type MatchPlay = ReturnType<typeof openMatch>;

export function openMatch({ family, random, ended }: MatchOptions) {
  const match: Match = {
    hands: [],
    boneyard: [],
    line: emptyLine(),
    scores: [],
    seat: 0,
    round: 1,
    phase: 'idle',
    at: 0,
    end: 1,
    passed: false,
  };
  const flights = openFlights<Moving>();
  let leader = 0;
  /** Who sits on this side of the table: of several people the one who played last. */
  let near = 0;
  /** In a row since a tile was laid. */
  let passes = 0;
  /** What each player couldn't match in this round. */
  let lacks: Set<number>[] = [];
  /** Seconds until the computer's next step, and until a pass is over. */
  let tvWait = 0;
  let passWait = 0;

  const hand = () => match.hands[match.seat]!;
  const player = () => family.players[match.seat]!;
  const canPlay = () => hand().some((tile) => fits(match.line, tile));
  const target = () => (family.skill ? 100 : 50);

  /** Whose tiles lie open: the only person's always, one of several only in their own turn. */
  function openSeat(): number {
    const people = family.players.filter(({ tv }) => !tv);
    if (people.length === 1) return people[0]!.seat;
    return player()?.tv === false && match.phase !== 'cover' ? match.seat : -1;
  }

  function handPoint(seat: number, tile: Tile): Point {
    const tiles = match.hands[seat]!;
    if (seat === near) return centreOf(heldPlace(Math.max(0, tiles.indexOf(tile)), tiles.length));
    const others = family.players.filter((other) => other.seat !== near);
    return rivalPlace(
      others.findIndex((other) => other.seat === seat),
      others.length,
    );
  }

  /** The chosen tile may fit the other end only. */
  function mendEnd(): void {
    const tile = hand()[match.at];
    if (!tile || !match.line.first) return;
    const ends = ([0, 1] as const).filter((end) => fitsAt(match.line, tile, end));
    if (ends.length === 1) match.end = ends[0]!;
  }

  function chooseFirst(): void {
    const first = hand().findIndex((tile) => fits(match.line, tile));
    match.at = first < 0 ? hand().length : first;
    mendEnd();
  }

  function begin(seat: number): void {
    Object.assign(match, { seat, phase: 'cover', at: 0, end: 1, passed: false });
    if (!player().tv) near = seat;
    tvWait = 1;
    family.passTo(player(), () => {
      match.phase = 'turn';
      const line = `Round ${match.round}  ·  first to ${target()}`;
      const leads = match.round === 1 && !match.line.first;
      family.announce(player(), leads ? `${line}  ·  you lead` : line);
      if (!player().tv) chooseFirst();
    });
  }

  function startRound(first?: number): void {
    const { hands, boneyard } = deal(family.players.length, random);
    Object.assign(match, { hands, boneyard, line: emptyLine() });
    delete match.outcome;
    delete match.landed;
    flights.clear();
    lacks = hands.map(() => new Set());
    passes = passWait = 0;
    leader = first ?? leaderOf(hands);
    begin(leader);
  }

  const following = () => (match.seat + 1) % family.players.length;
  const next = () => begin(following());
  /** Whose turn begins behind a cover. */
  const isHidden = (seat: number) => {
    const player = family.players[seat]!;
    return !player.tv && !family.isAlone(player);
  };

  function endRound(out?: number): void {
    const outcome = outcomeOf(match.hands, out);
    const { winner, points } = outcome;
    const isOut = out !== undefined;
    const waits = isOut ? WAITS_S.out : WAITS_S.blocked;
    Object.assign(match, { phase: 'round', outcome: { ...outcome, age: -waits, waits, out: isOut } });
    if (winner === undefined) Kit.sfx.over();
    else {
      match.scores[winner]! += points;
      Kit.sfx.win();
      Kit.confetti(60);
    }
    const shown = match.outcome;
    if (family.isAuto)
      after(2.2, () => {
        if (match.outcome === shown) goOn();
      });
  }

  /** From the panel at the end of a round. */
  function goOn(): void {
    if (match.phase !== 'round' || !match.outcome) return;
    if (Math.max(...match.scores) >= target()) {
      match.phase = 'idle';
      ended();
      return;
    }
    match.round += 1;
    startRound(match.outcome.winner ?? (leader + 1) % family.players.length);
  }

  function landed(end: End): void {
    const place = lastPlace(match.line, end);
    Kit.noise({ dur: 0.05, vol: 0.22, freq: 2600, q: 2 });
    Kit.tone(320, { type: 'triangle', dur: 0.07, vol: 0.14 });
    const middle = centreOf(place);
    burst(middle, player().colour, 10, 0.5);
    const isDouble = place.first === place.second;
    const step = (end ? 1 : -1) * match.line.arms[end].length;
    match.landed = { at: now(), seat: match.seat, step, isDouble };
    // No word may lie on the cover that hides the table from now on.
    if (isDouble && !isHidden(following()))
      float('Double!', wordPlace(match.line, end), { size: 44, color: '#ffe08a' });
    if (hand().length) next();
    else endRound(match.seat);
  }

  function play(tile: Tile, end: End): void {
    if (match.phase !== 'turn' || !fitsAt(match.line, tile, end)) return;
    const from = handPoint(match.seat, tile);
    const isFirst = !match.line.first;
    lay(match.line, tile, end);
    const place = isFirst ? linePlaces(match.line).first! : lastPlace(match.line, end);
    hand().splice(hand().indexOf(tile), 1);
    passes = 0;
    match.phase = 'moving';
    Kit.sfx.pick();
    flights.start({
      thing: { tile, place },
      from: () => ({ ...from, scale: match.seat === near ? 1 : 0.5 }),
      to: () => centreOf(place),
      lasts: LAY_S,
      rise: 60,
      landed: () => landed(end),
    });
  }

  /** Takes a tile, or passes when there is none. Only for who can't play. */
  function draw(): void {
    if (match.phase !== 'turn') return;
    if (canPlay()) {
      Kit.sfx.nope();
      return;
    }
    for (const end of [0, 1] as const) lacks[match.seat]!.add(endValue(match.line, end));
    const tile = match.boneyard.pop();
    if (!tile) {
      passes += 1;
      match.passed = true;
      const { name } = player();
      const { x, y, w, h } = layout().cloth;
      const words = name === 'You' ? 'You pass' : `${name} passes`;
      float(words, { x: x + w / 2, y: y + h - 70 }, { size: 52, color: '#e4f6ff' });
      Kit.sfx.nope();
      if (passes === family.players.length) endRound();
      else [match.phase, passWait] = ['moving', PASS_S];
      return;
    }
    hand().push(tile);
    sortHand(hand());
    Kit.tone(500, { type: 'triangle', dur: 0.07, vol: 0.12, slide: 1.4 });
    const { seat } = match;
    flights.start({
      thing: { tile },
      from: () => centreOf(layout().boneyard),
      to: () => handPoint(seat, tile),
      lasts: DRAW_S,
    });
    if (player().tv) return;
    chooseFirst();
    if (fits(match.line, tile)) {
      const { x, y, w } = heldPlace(hand().indexOf(tile), hand().length);
      float('It fits!', { x: x + w / 2, y: y - 116 }, { size: 44, color: '#7dffb0' });
    }
  }

  function tvStep(): void {
    const others = lacks.filter((_, seat) => seat !== match.seat);
    const move = chooseMove(family.skill, match.line, hand(), others, random);
    if (move) play(move.tile, move.end);
    else draw();
  }

  return {
    match,
    flights,
    play,
    draw,
    goOn,
    mendEnd,
    canPlay,
    openSeat,
    nearSeat: () => near,
    target,
    start(): void {
      match.scores = family.players.map(() => 0);
      match.round = 1;
      near = Math.max(
        0,
        family.players.findIndex(({ tv }) => !tv),
      );
      startRound();
    },
    update(dt: number): void {
      if (match.outcome) match.outcome.age += dt;
      flights.update(dt);
      if (passWait > 0) {
        passWait -= dt;
        if (passWait <= 0) next();
      }
      if (match.phase !== 'turn' || !player().tv || family.isAnnouncing) return;
      tvWait -= dt;
      if (tvWait > 0) return;
      tvWait = family.skill ? 0.55 : 0.75;
      tvStep();
    },
    /** A tile still on its way isn't drawn where it will be. */
    isMoving: (tile: Tile): boolean => flights.has(({ tile: moving }) => moving === tile),
    isLaying: ({ x, y }: Place): boolean => flights.has(({ place }) => place?.x === x && place.y === y),
  };
}
