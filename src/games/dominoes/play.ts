// Dominoes: two to four players, first to a hundred points. Joins the match, its keys and its table.
import type { Point } from '../kit/input.ts';
import { openFamily } from '../shared/family/family.ts';
import { float } from '../shared/family/stage.ts';
import { counted, write } from '../shared/paint/texts.ts';
import { drawEnding } from './ending.ts';
import { drawGarden } from './garden.ts';
import { goalPlace, heldPlace, heldUnder, layout, TALL_STAGE } from './layout.ts';
import { drawLine, drawSamples } from './line.ts';
import { openMatch, PANEL_S } from './match.ts';
import { nextPlace } from './places.ts';
import { drawRivals, updateRivals } from './rivals.ts';
import { type End, fits, fitsAt } from './rules.ts';
import { drawTile } from './tiles.ts';
import { BONE, drawTray } from './tray.ts';

const family = openFamily({
  id: 'dominoes',
  title: 'Dominoes',
  how: 'Match the dots on either end of the line. Empty your hand first to score!',
  least: 2,
  background: drawGarden,
  tall: TALL_STAGE,
  colours: { panel: ['#1d4f7a', '#0a2038'], title: '#ffe08a' },
  tips: ['Playable tiles glow, first to 50', 'No hints, first to 100', 'Crafty TV, first to 100'],
  // The getters below ask layout() at each read, so their values aren't fixed when the module
  // loads.
  badge: (wins) => `👑 Wins: ${wins}`,
  // Between the rivals and the line: nobody plays there.
  get bannerY() {
    return layout().banner;
  },
  bannerSize: 0.56,
  get speaker() {
    return layout().speaker;
  },
});

/**
 * Needs the family, so it comes second. `ended` reads `match`, which is declared after it; that
 * works because it is called from goOn, long after this module has loaded.
 */
const play = openMatch({
  family,
  random: Math.random,
  ended() {
    const ranking = family.players
      .map((player, seat) => ({ player, score: match.scores[seat]! }))
      .sort((a, b) => b.score - a.score);
    // The first place can't be shared: one score at most grows in a round, and goOn ends the match
    // as soon as one has reached the target.
    const winner = ranking[0]!.player;
    if (!winner.tv) family.addWin();
    const title = winner.name === 'You' ? 'You win!' : `${winner.name} wins!`;
    family.end(title, `First to ${play.target()} points  ·  ${counted(match.round, 'round')}`, ranking);
  },
});
const { match } = play;

const hand = () => match.hands[match.seat]!;
/**
 * False while a tile is in flight, because the phase is then 'moving'.
 */
const isTurn = () => match.phase === 'turn' && !family.players[match.seat]!.tv;
/** A person is choosing, and the banner has been read. */
const isAsked = () => family.state === 'play' && isTurn() && !family.isAnnouncing;

/**
 * A highlight behind the last tile finds no tile here, and that means the draw button. With 7
 * tiles in hand, `at` is 7 there.
 */
function confirm(): void {
  const tile = hand()[match.at];
  if (!tile) play.draw();
  else if (fits(match.line, tile)) {
    // The tile fits somewhere, so if it isn't at the meant end it must be at the other one.
    const other: End = match.end ? 0 : 1;
    play.play(tile, fitsAt(match.line, tile, match.end) ? match.end : other);
  } else {
    Kit.sfx.nope();
    if (play.canPlay()) {
      const { x, y, w } = heldPlace(match.at, hand().length);
      // Nothing in the hand can be laid, so the highlight jumps to the button and the next OK
      // draws.
      float("Doesn't fit", { x: x + w / 2, y: y - 116 }, { size: 44, color: '#ffb3c1' });
    } else match.at = hand().length;
  }
}

function choose(place: number): void {
  // The button can be reached only when nothing fits: of 7 tiles the last place is 6 with a
  // playable tile, otherwise 7. mendEnd then turns the end to one that suits the new tile.
  const last = hand().length - (play.canPlay() ? 1 : 0);
  match.at = Kit.clamp(place, 0, last);
  play.mendEnd();
  Kit.sfx.move();
}

function chooseEnd(end: End): void {
  const tile = hand()[match.at];
  // Before the first tile there are no two ends to choose from.
  if (!tile || !match.line.first) return;
  if (fitsAt(match.line, tile, end)) {
    match.end = end;
    Kit.sfx.move();
  } else Kit.sfx.nope();
}

const leavePanel = () => {
  // The age starts below zero, at minus the waiting time. After a round that ended with an empty
  // hand it runs from -1.7 to 1.2, so the panel can be left after about 2.9 seconds.
  if (match.outcome && match.outcome.age > PANEL_S) play.goOn();
};

function press(key: string): void {
  // Has to come before isAsked, which is false between rounds and would swallow the OK.
  if (match.phase === 'round') {
    if (key === 'ok') leavePanel();
  } else if (!isAsked()) return;
  else if (key === 'ok') confirm();
  else if (key === 'left' || key === 'right') choose(match.at + (key === 'left' ? -1 : 1));
  else chooseEnd(key === 'up' ? 0 : 1);
}

/** The end at which the chosen tile would lie under that point. */
function endUnder(p: Point): End | undefined {
  const tile = hand()[match.at];
  if (!tile || !match.line.first) return undefined;
  // If both ends lie under the finger, end 0 wins. Ten units on each side make the target larger.
  return ([0, 1] as const).find((end) => {
    if (!fitsAt(match.line, tile, end)) return false;
    const { x, y, w, h } = nextPlace(match.line, tile, end);
    return Kit.hit([{ x: x - 10, y: y - 10, w: w + 20, h: h + 20 }], p) >= 0;
  });
}

function tap(p: Point): void {
  if (match.phase === 'round') {
    leavePanel();
    return;
  }
  // Weaker than isAsked: a tile can already be chosen under the banner, while laying and drawing
  // go through press('ok') and wait until it has gone.
  if (!isTurn()) return;
  const end = endUnder(p);
  const tile = heldUnder(p, hand().length);
  if (!play.canPlay() && Kit.hit([layout().draw], p) >= 0) {
    // Moves the highlight behind the hand, so that confirm finds no tile and draws.
    match.at = hand().length;
    press('ok');
  } else if (end !== undefined) {
    // endUnder has checked the fit, so confirm lays the tile at this very end.
    match.end = end;
    press('ok');
  } else if (tile >= 0 && tile === match.at) press('ok');
  else if (tile >= 0) choose(tile);
}

family.open({
  start: play.start,
  update(dt) {
    // The match stands still outside 'play', but the rivals go on moving when the game has ended.
    if (family.state === 'play') play.update(dt);
    if (family.state !== 'menu') updateRivals(play, family, dt);
  },
  draw(c, t) {
    if (family.state === 'menu') {
      drawSamples(c);
      return;
    }
    const asked = isAsked();
    drawRivals(c, play, family);
    drawLine(c, play, family, asked, t);
    drawTray(c, play, family, asked, t);
    // A tile on its way to the table has a place and flies at the size it will have there. A drawn
    // one has none, and gets a fixed size and BONE instead of its values.
    play.flights.draw(({ place }, { x, y, scale }) => {
      c.save();
      c.translate(x, y);
      c.scale(scale, scale);
      if (place) drawTile(c, -place.w / 2, -place.h / 2, place.w, place.h, place);
      else drawTile(c, -30, -60, 60, 120, BONE);
      c.restore();
    });
    if (family.state !== 'play') return;
    const goal = `Round ${match.round}  ·  first to ${play.target()}`;
    const { x, y } = goalPlace();
    write(c, goal, x, y, { size: 32, align: 'left', colour: 'rgba(255,246,220,0.9)' });
    drawEnding(c, play, family, t);
  },
  key: press,
  down: tap,
});
