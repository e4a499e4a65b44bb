// Spades: joins the match, the table, its sheets and the keys.
import slab from '@fontsource/roboto-slab/files/roboto-slab-latin-700-normal.woff2';
import { loadFonts } from '../base/fonts.ts';
import { openHook } from '../base/hook.ts';
import { LIGHTS, suitSymbol } from '../shared/page/drawings.ts';
import { openToast } from '../shared/page/toast.ts';
import { estimate } from './bidding.ts';
import { type Card, cname } from './cards.ts';
import { choose } from './choice.ts';
import { listenToKeys } from './controls.ts';
import { makeFrame } from './frame.ts';
import { openGame, speedOf } from './match.ts';
import { openProgress } from './progress.ts';
import { type Hand, legal, scoreTeam } from './rules.ts';
import type { Difficulty, Seat, Team } from './seats.ts';
import { makeBidPanel } from './sheets/bidpanel.ts';
import { makeCourseSheets } from './sheets/course.ts';
import { openOverlay } from './sheets/overlay.ts';
import { makeProgressSheets } from './sheets/progress.ts';
import { showSettings } from './sheets/settings.ts';
import { openSounds } from './sounds.ts';
import { makeBubbles } from './table/bubbles.ts';
import { makeConfetti } from './table/confetti.ts';
import { nameBack } from './table/faces.ts';
import { makeHand } from './table/hand.ts';
import { INKS, inkSuits } from './table/inks.ts';
import { makePlayers } from './table/players.ts';
import { makeRoom } from './table/room.ts';
import { makeSide } from './table/side.ts';
import { makeTrick } from './table/trick.ts';
import './look/look.css';

const TOAST_MS = 2600;
const LEVEL_UP_MS = 900;

loadFonts({ 'Roboto Slab': slab });
/**
 * One drawing holds all shared symbols.
 */
const frame = makeFrame([LIGHTS, suitSymbol('ss', 3), INKS].join(''));
const { stage, buttons } = frame;
// Chooses the tall or wide layout before anything is put on the stage.
frame.fit();
nameBack(stage.style);
stage.prepend(makeRoom());

const toast = openToast(stage, TOAST_MS);
const progress = openProgress({
  levelUp: (level) => setTimeout(() => toast(`Level up! You are now level ${level}`), LEVEL_UP_MS),
  goalDone: toast,
});
const { settings } = progress.profile;
const sfx = openSounds(() => settings.sound);

/**
 * `game` is handed over as a function because the constant gets its value only further down.
 * Reading it while these parts are being made would throw.
 */
const players = makePlayers(stage, () => game);
const renderSide = makeSide(stage, () => game, progress, frame.goals);
const trick = makeTrick(stage, () => game);
const hand = makeHand(stage, () => game, frame.pointAt);
const say = makeBubbles(stage, () => speedOf(settings));

/** The highlight belongs to what lies on top. */
function focusHand(): void {
  // An open overlay keeps the highlight. `overlay` and `bidPanel` are declared below, so this may
  // run only once both exist.
  if (overlay.isOpen) return;
  if (bidPanel.isOpen) bidPanel.focus();
  else hand.focus();
}
/**
 * Panel and overlay refer to each other: the panel asks for the overlay through a function, as it
 * is made first.
 */
const bidPanel = makeBidPanel(
  stage,
  () => game,
  () => overlay.isOpen,
  focusHand,
);
const overlay = openOverlay(stage, focusHand);
const confetti = makeConfetti(stage);
const course = makeCourseSheets(overlay, () => game, progress, {
  sfx,
  confetti: confetti.fall,
  clearTrick: trick.clearTrick,
});
const { showGoals, showTiers, showBadges } = makeProgressSheets(overlay, progress);

function renderAll(): void {
  players.renderSeats();
  players.renderBoxes();
  hand.renderHand();
  renderSide();
  // Asked before the button is disabled, since a disabled button can lose the focus. The highlight
  // then moves on to the bids or the cards instead of getting lost.
  const hadFocus = document.activeElement === buttons.hint;
  // Both are false while others act or a full trick lies on the table.
  buttons.hint.disabled = !game.isBidding && !game.isPlaying;
  if (hadFocus && buttons.hint.disabled) focusHand();
}

/**
 * Making the game does not call the view yet; `game.open()` does. `trick` is spread first, so the
 * `dealAnim` and `flyIn` written out here replace its own and call them.
 */
const game = openGame(
  progress,
  {
    ...trick,
    showSummary: course.showSummary,
    showVS() {
      confetti.clear();
      course.showVS();
    },
    renderAll,
    dealAnim() {
      trick.dealAnim();
      hand.deal();
      players.deal();
    },
    // Seat 0 is the viewer, whose card has an element in the hand to fly from. It has to be looked
    // up before the hand is drawn again without it.
    flyIn: (seat, card) => trick.flyIn(seat, card, seat ? undefined : hand.find(card.id)),
    say,
    sfx,
    toast,
    showBid: bidPanel.showBid,
    hideBid: bidPanel.hide,
    focusHand,
  },
  Math.random,
);

function hint(): void {
  if (overlay.isOpen) return;
  // When the turn has come but the panel is not shown yet, a hint does nothing.
  if (game.isBidding && bidPanel.isOpen) bidPanel.hint();
  // Bidding and playing exclude each other, so after a hint for a bid this returns.
  if (!game.isPlaying) return;
  const { c, why } = game.adviseCard();
  hand.mark(c.id);
  toast(`Hint: ${cname(c)}. ${why}`);
}

const applyColours = () => inkSuits(settings.four ? 'four' : 'two');

/**
 * The names must be those of `BUTTONS`: the loop below finds each button by them.
 */
const actions = {
  hint,
  goals: showGoals,
  tiers: showTiers,
  badges: showBadges,
  settings: () => showSettings(overlay, progress, applyColours),
  new: course.confirmNew,
};
for (const [id, act] of Object.entries(actions)) {
  buttons[id as keyof typeof actions].addEventListener('click', act);
}

// The buttons are passed with the disabled ones; those are left out afresh at each key.
listenToKeys({
  overlay,
  bidPanel,
  hand,
  nav: Object.values(buttons),
  // A card may be pressed at any time: `tryPlay` ignores it out of turn and explains a forbidden
  // one.
  play: (card) => game.tryPlay(card.dataset.id as string),
  hint,
});
addEventListener('resize', () => {
  // Within the same shape the zoom does all the work. Only a change between tall and wide needs
  // the cards placed again.
  if (!frame.fit()) return;
  hand.renderHand();
  trick.drawTrickStatic();
});
// The colours are set before the first cards are drawn.
applyColours();
// Keys reach a framed page only while its window has the focus.
focus();
// Comes last: it draws at once, and by now whatever reads `game`, `overlay` or `bidPanel` finds
// them.
game.open();

// The functions that take `game.h` need a hand, so they are of use only after the first deal.
openHook(
  '__game',
  { m: () => game.m, h: () => game.h },
  {
    choose: (p: Seat, diff: Difficulty) => choose(game.h as Hand, p, diff, Math.random),
    legal: (p: Seat) => legal(game.h as Hand, p),
    estimate: (cards: Card[]) => estimate(cards),
    scoreTeam: (team: Team) => scoreTeam(game.m, game.h as Hand, team),
  },
);
