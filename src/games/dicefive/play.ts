// Rado Duro: five dice, thirteen boxes, one to four players. Joins the match, its keys and its table.
import type { Point } from '../kit/input.ts';
import { openFamily } from '../shared/family/family.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { drawCard } from './card.ts';
import { boxUnder, ROLL, TALL } from './layout.ts';
import { BUTTON, openMatch } from './match.ts';
import { openBoxes, scoresOf } from './rules.ts';
import { drawTable } from './table.ts';

const ID = 'dicefive';
const BEST = `${ID}.best`;
/**
 * Read once at the start; a stored value below zero counts as 0. `badge` reads the variable anew
 * at each call, so a new best shows there without another look into the store.
 */
let best = Math.max(0, toWhole(Kit.store.get<unknown>(BEST, 0)));

const family = openFamily({
  id: ID,
  title: 'Rado Duro',
  how: 'Roll 3 times, hold the dice you like, fill one box each turn. Most points wins!',
  least: 1,
  background: ['#0e3b2e', '#04140f', 'rgba(90,255,180,0.08)'],
  colours: { panel: ['#1f6b4f', '#0b2a20'], title: '#ffe27a' },
  tips: ['Best box glows, dice tips, easy TV', 'No hints, smart TV', 'Sharpest TV players'],
  badge: () => `👑 Best: ${best}`,
  tall: TALL,
  // Over the players' plates: neither dice nor boxes lie there.
  bannerX: 410,
  bannerY: 910,
  bannerSize: 0.7,
  speaker: { x: 1100, y: 56 },
});

const play = openMatch({
  family,
  random: Math.random,
  ended(ranking) {
    // TV players count as 0 here, so only a person can raise the best score, and it can never
    // fall. Reaching the same score again is not a new best.
    const reached = Math.max(best, ...ranking.map(({ player, score }) => (player.tv ? 0 : score)));
    const isNew = reached > best;
    if (isNew) {
      best = reached;
      Kit.store.set(BEST, best);
      Kit.record(ID, best);
    }
    // Relies on `ranking` having the highest score first: a tie is seen by comparing the first two
    // alone, and a missing second means a game played alone.
    const [first, second] = ranking;
    const { name } = first!.player;
    const title = !second
      ? `${first!.score} points!`
      : first!.score === second.score
        ? "It's a tie!"
        : name === 'You'
          ? 'You win!'
          : `${name} wins!`;
    family.end(title, isNew ? `New best score: ${best}!` : `Best score: ${best}`, ranking);
  },
});
const { match, dice } = play;

const isAsked = () => match.phase === 'turn' && !family.players[match.seat]!.tv;

/**
 * Clearing `asks` with every step ties the question to one box: whoever moves away and comes back
 * is asked again.
 */
function move(act: () => void): void {
  act();
  match.asks = false;
  Kit.sfx.move();
}

function diceKey(key: string): void {
  const { place, hasRolled, rollsLeft } = match;
  if (key === 'left' || key === 'right') {
    const places = BUTTON + 1;
    move(() => {
      // Left adds one less than the number of places, because % would stay negative in JavaScript:
      // from place 0 it leads to BUTTON, and right from BUTTON leads back to 0.
      match.place = (place + (key === 'left' ? places - 1 : 1)) % places;
    });
  } else if (key === 'down') {
    if (hasRolled) move(play.toCard);
    else Kit.sfx.nope();
  } else if (key === 'ok' && place === BUTTON) {
    if (rollsLeft) play.roll();
    else {
      Kit.sfx.nope();
      play.toCard();
    }
  } else if (key === 'ok') {
    // Dice can be held only between throws: not before the first one, nor after the last.
    if (hasRolled && rollsLeft) play.toggle(place);
    else Kit.sfx.nope();
  }
}

function cardKey(key: string): void {
  const open = openBoxes(match.cards[match.seat]!);
  // This is -1 when the highlighted box is already filled; OK and the arrows then fall back on the
  // first open box.
  const at = open.indexOf(match.box);
  const toDice = () => Object.assign(match, { area: 'dice', place: BUTTON });
  if (key === 'ok') {
    const box = at < 0 ? open[0]! : match.box;
    // A box with points is scored at once. One worth 0 first sets `asks`, and only a second OK
    // fills it.
    if (scoresOf(dice.values)[box] || match.asks) play.score(box);
    else {
      Object.assign(match, { box, asks: true });
      Kit.sfx.nope();
    }
  } else if (key === 'up' || key === 'down') {
    // Steps over filled boxes: with 0, 2 and 5 open, down from 2 gives 5, and down again gives
    // undefined, which is refused. Up from the first open box leads back to the dice while throws
    // are left.
    const next = open[at < 0 ? 0 : at + (key === 'up' ? -1 : 1)];
    if (next !== undefined) {
      move(() => {
        match.box = next;
      });
    } else if (key === 'up' && match.rollsLeft) move(toDice);
    else Kit.sfx.nope();
  } else if (key === 'left') {
    if (match.rollsLeft) move(toDice);
    else Kit.sfx.nope();
  }
}

function press(key: string): void {
  if (!isAsked() || family.isAnnouncing) return;
  if (match.area === 'dice') diceKey(key);
  else cardKey(key);
}

/** A press goes where the highlight would, and is its OK. */
function tap(p: Point): void {
  if (!isAsked()) return;
  const die = dice.all.findIndex(({ x, y }) => Math.hypot(p.x - x, p.y - y) <= 85);
  if (Kit.hit([ROLL], p) >= 0 || die >= 0) {
    // The button wins if the press also touches a die. The highlight is set first because `press`
    // acts on whatever it finds there.
    Object.assign(match, { area: 'dice', place: Kit.hit([ROLL], p) >= 0 ? BUTTON : die });
    press('ok');
    return;
  }
  const box = boxUnder(p, match.seat, family.players.length);
  if (!match.hasRolled || box < 0 || match.cards[match.seat]![box] !== null) return;
  // The first tap only highlights a box and the next one is its OK, so an unlit box worth 0 takes
  // three taps.
  if (match.area === 'card' && match.box === box) press('ok');
  else move(() => Object.assign(match, { area: 'card', box }));
}

family.open({
  start: play.start,
  update(dt) {
    if (family.state === 'menu') dice.idle(dt);
    else if (family.state === 'play') play.update(dt);
  },
  draw(c, t) {
    drawTable(c, play, family, t);
    drawCard(c, play, family, t);
  },
  key: press,
  down: tap,
});
