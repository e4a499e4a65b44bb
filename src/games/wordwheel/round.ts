// A level in play: spelling, what a word brings, letters that fly, hints, coins and the finish.

import { after, forget, now } from '../base/clock.ts';
import type { Point } from '../kit/input.ts';
import { glints } from '../shared/paint/glints.ts';
import { canvasScale } from '../shared/paint/scale.ts';
import {
  type ButtonId,
  cellPos,
  coinPos,
  layOut,
  letterPos,
  panelHeight,
  SPIN_S,
  tilePos,
} from './layout.ts';
import { cellsOf, hintCell, SHORTEST, shuffled } from './rules.ts';
import { ID, readProgress } from './saved.ts';
import { type Flyer, openLevel, type Round } from './state.ts';

export const HINT_COST = 20;
const BONUS_COINS = 3;
export const LEVEL_COINS = 10;
const GOLD = '#ffd23f';
const SPARK = '#ffe066';

export const sparks = glints({
  most: 300,
  points: 5,
  inner: 0.42,
  speed: [40, 240],
  up: 60,
  fall: 300,
  life: [0.5, 1],
});
const burst = ({ x, y }: Point, n: number, colour = SPARK, speed = 1) =>
  sparks.burst(x, y, n, { colour, size: [6, 15], speed });

/** A whole tone higher with every letter. */
const noteOf = (letters: number) => 392 * 2 ** (letters / 6);

/**
 * Holds the whole state of play in one object and returns the methods that may change it. Input
 * calls those methods, update runs the clockwork each frame, and delayed steps come through after.
 * Whatever earns, spends or finds something ends in save.
 */
export function openRound() {
  const { level, coins } = readProgress();
  // Shown and real coins start equal, so the counter does not run up when the game opens.
  const round: Round = { ...openLevel(level, false), coins, shownCoins: coins, coinBump: 0 };

  const isDone = () => round.found.size === round.level.words.length;

  function save(): void {
    const { number, found, bonusFound, level, order, coins, finishing } = round;
    const hints = [...level.cells.values()].filter(({ hint }) => hint).map(({ k }) => k);
    Kit.store.set(`${ID}.game`, { level: number, found: [...found], bonus: [...bonusFound], hints, order });
    // The level's coins are the player's from its last word on, also when the page is left before they show.
    Kit.store.set(`${ID}.coins`, coins + (finishing ? LEVEL_COINS : 0));
  }

  function finish(): void {
    const { number } = round;
    // The flag must fall in the same step as the coins rise: save adds the level's coins while
    // finishing is set, and would count them twice.
    Object.assign(round, { finishing: false, won: true, wonT: now(), coins: round.coins + LEVEL_COINS });
    save();
    Kit.record(ID, number);
    Kit.sfx.win();
    Kit.confetti(140);
    // Where and when the stars of the panel land.
    for (const star of [0, 1, 2]) {
      // The panel's height is read when the star lands, so a resize in between is respected.
      after(1.05 + 0.25 * star, () => {
        const h = panelHeight();
        burst({ x: Kit.W / 2 + (star - 1) * 0.27 * h, y: Kit.H / 2 - 0.1 * h }, 16, SPARK, 1.2);
      });
    }
  }

  function finishSoon(seconds: number): void {
    // Both a landing letter and a hint can report the level as done; only the first report starts
    // the finish, so the coins are paid once.
    if (round.finishing || round.won) return;
    round.finishing = true;
    after(seconds, finish);
  }

  /** Words whose letters all show are found. */
  function autoFind(): void {
    const { level, found } = round;
    for (const [index, word] of level.words.entries()) {
      const cells = cellsOf(level, word);
      // A cell counts if a word or a hint has shown it. Crossing words can fill another word
      // completely without its ever being spelled.
      if (found.has(index) || !cells.every((cell) => cell.found || cell.hint)) continue;
      found.add(index);
      for (const cell of cells) Object.assign(cell, { found: true, at: now() });
      Kit.tone(880, { type: 'triangle', dur: 0.2, vol: 0.12 });
    }
    if (isDone()) finishSoon(0.4);
  }

  // Reopened after the win: the coins were paid then, so the state is set directly and finish is
  // not run again.
  if (isDone()) Object.assign(round, { won: true, wonT: now() - 1 });
  // Left while letters were flying: they may have completed another word.
  else autoFind();

  const say = (words: string, y: number, size = 26, life?: number) =>
    Kit.float(words, round.layout.wheel.x, y, { color: GOLD, size: size * canvasScale(), life });

  /** The entry stays for a moment, so that the player sees what was wrong. */
  function refuse(kind: 'bad' | 'again', seconds?: number): void {
    // The object itself serves as the mark of this refusal. If another has replaced it, or
    // addLetter has removed it, the timer finds a different value and leaves the word alone.
    // Without seconds the entry stays for the player to go on with.
    const fx = { kind, t: now() };
    round.wordFx = fx;
    if (seconds === undefined) return;
    after(seconds, () => {
      if (round.wordFx === fx) Object.assign(round, { word: [], wordFx: undefined });
    });
  }

  function sendOff(
    to: (index: number) => Point,
    parts: (index: number) => Pick<Flyer, 's1' | 't0' | 'dur'> & Partial<Flyer>,
  ) {
    // The row's positions depend on the length of the word, so the flyers are made before it is
    // emptied. The caller's parts come last and add what differs between a cell and the coin box.
    const { word, level, layout } = round;
    for (const [index, letter] of word.entries()) {
      round.flying.push({
        ch: level.letters[letter]!,
        from: tilePos(layout, index, word.length),
        to: to(index),
        s0: layout.tileS,
        ...parts(index),
      });
    }
    Object.assign(round, { word: [], wordFx: undefined });
  }

  function placeWord(index: number): void {
    const { level, layout, found } = round;
    const cells = cellsOf(level, level.words[index]!);
    // The word counts as found at once, before its letters land, so entering it again during the
    // flight is answered as a repeat.
    found.add(index);
    sendOff(
      (at) => cellPos(layout, cells[at]!),
      (at) => ({ s1: 0.9 * layout.grid.cs, t0: now() + 0.12 + 0.07 * at, dur: 0.42, cell: cells[at] }),
    );
    Kit.sfx.clear(Math.max(1, cells.length - 2), 0);
    // Waits until the last letter is down: for three letters it lands after 0.12 + 0.14 + 0.42 =
    // 0.68 seconds and the finish comes at 0.83. It has to precede save, which then includes the
    // level's coins.
    if (isDone()) finishSoon(0.12 + 0.07 * cells.length + 0.5);
    save();
  }

  function earnBonus(spelled: string): void {
    const { layout, bonusFound } = round;
    bonusFound.add(spelled);
    // Only the last letter carries the coin mark, so the box bumps once per word. The coins
    // themselves are added and saved below without waiting for the flight.
    sendOff(coinPos, (at) => ({
      s1: 0.3 * layout.tileS,
      t0: now() + 0.05 * at,
      dur: 0.5,
      coin: at === spelled.length - 1,
    }));
    say(`Bonus word! +${BONUS_COINS}`, layout.tilesY + 1.1 * layout.tileS, 30);
    Kit.tone(988, { type: 'square', dur: 0.07, vol: 0.06 });
    Kit.tone(1319, { type: 'square', dur: 0.18, vol: 0.06, at: 0.07 });
    round.coins += BONUS_COINS;
    save();
  }

  function submit(): void {
    const { won, word, level, layout, found, bonusFound } = round;
    if (won || !word.length) return;
    const below = layout.tilesY + layout.tileS;
    const spelled = word.map((letter) => level.letters[letter]).join('');
    const placed = level.words.findIndex(({ w }) => w === spelled);
    // The order of the cases matters: length first, then words of the grid, new or repeated, then
    // bonus words, and what remains is unknown. Too short an entry is kept, the other refusals
    // clear it after about half a second.
    if (spelled.length < SHORTEST) {
      refuse('bad');
      Kit.sfx.nope();
      say('3 letters or more', below);
    } else if (placed >= 0 && !found.has(placed)) placeWord(placed);
    else if (placed >= 0) {
      refuse('again', 0.45);
      for (const at of [0, 0.12]) Kit.tone(660, { dur: 0.1, vol: 0.12, at });
      say('Already found', below);
      for (const cell of cellsOf(level, level.words[placed]!)) cell.at = now();
    } else if (bonusFound.has(spelled)) {
      refuse('again', 0.45);
      Kit.sfx.nope();
      say('Bonus word already found', below);
    } else if (level.bonus.has(spelled)) earnBonus(spelled);
    else {
      refuse('bad', 0.5);
      Kit.sfx.nope();
    }
  }

  function hint(): void {
    const { won, level, found, layout, coins } = round;
    // Being done is asked as well as won, because between the last word and the finish a hint
    // could still be paid for.
    if (won || isDone()) return;
    if (coins < HINT_COST) {
      Kit.sfx.nope();
      say(`A hint costs ${HINT_COST} coins: find bonus words!`, layout.buttons[1]!.y - 20, 24, 1.8);
      return;
    }
    const cell = hintCell(level, found);
    if (!cell) return;
    Object.assign(cell, { hint: true, at: now() });
    Object.assign(round, { coins: coins - HINT_COST, coinBump: 1 });
    burst(cellPos(layout, cell), 14);
    Kit.sfx.chime();
    // Before save, as this hint may complete the last word and set finishing, which changes the
    // coins that are stored.
    autoFind();
    save();
  }

  function shuffle(): void {
    const { won, spin, order } = round;
    // A second shuffle during the glide is ignored; the letters would otherwise jump to the start
    // of a new one.
    if (won || spin) return;
    // The old order stays in the spin, and letterPos blends from it to the new one until update
    // removes the spin.
    Object.assign(round, { spin: { from: order, t: 0 }, order: shuffled(order, Math.random) });
    Kit.noise({ dur: 0.35, vol: 0.08, freq: 900, q: 1.5, sweep: 2.5 });
    save();
  }

  function clear(): void {
    if (!round.word.length) return;
    round.word = [];
    Kit.noise({ dur: 0.12, vol: 0.07, freq: 1800, sweep: 0.5 });
  }

  const ACTS: Record<ButtonId, () => void> = {
    shuffle,
    hint,
    // The button answers an empty word with a sound, whereas clear called directly, as by the
    // restart key, stays silent.
    clear: () => (round.word.length ? clear() : Kit.sfx.nope()),
  };

  function land({ cell, coin, to }: Flyer): void {
    if (coin) {
      round.coinBump = 1;
      burst(coinPos(), 12, SPARK, 0.8);
    }
    if (!cell) return;
    // A crossing cell that was found earlier keeps its time and is not marked as new.
    if (!cell.found) Object.assign(cell, { found: true, at: now() });
    burst(to, 6, '#ffd27a', 0.7);
    Kit.tone(1046 + 300 * Math.random(), { dur: 0.06, vol: 0.07 });
    // Crossing words are looked for once no letter is on its way to a cell. This relies on update
    // having taken the landed ones off the list first.
    if (round.flying.some((flyer) => flyer.cell)) return;
    autoFind();
    save();
  }

  return {
    round: round as Readonly<Round>,
    resize(): void {
      round.layout = layOut(Kit.W, Kit.H, round.level);
    },
    submit,
    clear,
    press: (id: ButtonId): void => ACTS[id](),
    focus(to: number): void {
      round.focus = to;
    },
    addLetter(letter: number): void {
      const { won, word, wordFx } = round;
      if (won) return;
      // Letters are indexes into the wheel, so two equal letters are different entries and each
      // can be used once.
      if (word.includes(letter)) {
        Kit.sfx.nope();
        return;
      }
      // Going on after a wrong word lifts its mark, which also stops the timer in refuse from
      // emptying the word.
      if (wordFx?.kind === 'bad') round.wordFx = undefined;
      // Written before the push, while the length is still the index of the new letter.
      round.addT[word.length] = now();
      word.push(letter);
      const note = noteOf(word.length);
      Kit.tone(note, { type: 'triangle', dur: 0.12, vol: 0.16 });
      Kit.tone(2 * note, { dur: 0.08, vol: 0.05 });
    },
    removeLetter(): void {
      const { word } = round;
      // An empty word gives undefined and makes no sound; letter 0 is a real letter and must pass.
      if (word.pop() === undefined) return;
      Kit.tone(0.8 * noteOf(word.length), { type: 'triangle', dur: 0.08, vol: 0.12, slide: 0.7 });
    },
    /** The letter under a point, or −1. */
    letterAt({ x, y }: Point): number {
      const { layout, order, spin, level } = round;
      return level.letters.findIndex((_, letter) => {
        // Uses the position of this moment, so a letter can be hit while it glides. The reach is
        // 15% beyond its drawn radius.
        const at = letterPos(layout, order, spin, letter);
        return Math.hypot(at.x - x, at.y - y) < 1.15 * layout.wheel.lr;
      });
    },
    next(): void {
      forget();
      // Copies into the same object, because play.ts keeps a reference to it. The number is read
      // before it is replaced, and the lines below store the new one.
      Object.assign(round, openLevel(round.number + 1, true));
      Kit.store.set(`${ID}.level`, round.number);
      Kit.store.set(`${ID}.game`, null);
      Kit.sfx.pick();
    },
    update(dt: number): void {
      round.introT += dt;
      round.coinBump = Math.max(0, round.coinBump - 3 * dt);
      const missing = round.coins - round.shownCoins;
      // Closes part of the gap each frame: 20 coins missing and a frame of 0.05 seconds give a
      // step of 6. The cap at 1 prevents a long frame from overshooting, and below half a coin the
      // value snaps to the exact sum.
      round.shownCoins =
        Math.abs(missing) < 0.5 ? round.coins : round.shownCoins + missing * Math.min(1, 6 * dt);
      if (round.spin) {
        round.spin.t += dt;
        if (round.spin.t > SPIN_S) round.spin = undefined;
      }
      const landed = round.flying.filter(({ t0, dur }) => t0 + dur <= now());
      if (landed.length) {
        // Taken off the list before land runs, which looks through it for letters still in the
        // air.
        round.flying = round.flying.filter((flyer) => !landed.includes(flyer));
        landed.forEach(land);
      }
      sparks.step(dt);
    },
  };
}
