// Solitaire: joins the game, the table, the ways to play it and the panels.
import { today } from '../base/days.ts';
import { loadFonts } from '../base/fonts.ts';
import { openHook } from '../base/hook.ts';
import { openToast } from '../shared/page/toast.ts';
import { makeCelebration } from './celebration.ts';
import { dailySeed, type Pile, pile, WIN } from './deals.ts';
import { makeFrame } from './frame.ts';
import './look.css';
import { openMatch } from './match.ts';
import { makePanels } from './panels.ts';
import { listenToPointer } from './pointer.ts';
import { makeRemote } from './remote.ts';
import { canAuto, isOpen } from './rules.ts';
import { openSaved } from './saved.ts';
import { BACK_COLOURS, TABLE_COLOURS } from './settings.ts';
import { openBlips } from './sounds.ts';
import { makeTable } from './table.ts';

/**
 * Builds the parts of the game once, at load, and ties them together with callbacks. Match holds
 * the game and reports changes, which redraw table, cursor and score; buttons, keys and pointer
 * call back into match. The parts refer to each other before all of them exist, so those callbacks
 * may run only once the constants they name are set. That is why the first deal waits until the
 * end.
 */
const TOAST_MS = 1900;
const HELP = {
  keys: 'Keyboard or TV remote: arrows move, Enter picks up and drops, Esc cancels, H hint, U undo',
  tv: 'Remote: arrows move, OK picks up and puts down, OK twice sends a card home, Down to the buttons, Back leaves',
};
const OUT_OF_REACH = "Not yet: a card that is needed can't be reached in the pile";

loadFonts();
const saved = openSaved();
const { prefs, days } = saved;
const frame = makeFrame();
frame.fit();
const toast = openToast(frame.root, TOAST_MS);
const blip = openBlips(() => prefs.sound);
/**
 * The game is passed as a function because match is declared further down; calling it before then
 * would throw.
 */
const table = makeTable(
  frame.board,
  () => match,
  () => blip('draw'),
);
const celebration = makeCelebration(frame, table);

const modeTag = () => frame.modeTag(match.game, days.done(today()));
/** What shows the game beside the cards. */
function refresh(): void {
  remote.drawCursor();
  frame.updateHud(match);
}

/**
 * These callbacks use panels, pointer and remote, which are made later, so openMatch must not call
 * them while it is still running.
 */
const match = openMatch(saved, {
  render(instant) {
    table.render(instant);
    refresh();
    if (match.game.won) panels.dropQuestion();
  },
  open(dealt) {
    celebration.clearFx();
    // Cancelling a drag renders the table, so it comes before the new deal is opened.
    pointer.cancel();
    table.open(dealt);
    refresh();
    modeTag();
  },
  toast,
  blip,
  landed(to, gain) {
    table.landed(to, gain, frame.scorePoint());
    // A landing can also gain nothing or lose points; only a real gain is cheered.
    if (gain > 0) frame.cheer();
  },
  shake: table.shake,
  mark: table.mark,
  clearMarks: table.clearMarks,
  dayWon: modeTag,
  celebrate: () => celebration.celebrate(match.game, panels.showWin),
});

function applyPrefs(): void {
  frame.lay(TABLE_COLOURS[prefs.table]);
  const [light, dark] = BACK_COLOURS[prefs.back];
  frame.root.style.setProperty('--back-light', light);
  frame.root.style.setProperty('--back-dark', dark);
}

const panels = makePanels(frame.root, saved, match, toast, applyPrefs);
/**
 * Taken out of the object, these must work without "this". isOpen stays behind, since a copy would
 * keep its first value.
 */
const { askNew, showDaily, showSettings, showStats } = panels;
const remote = makeRemote(frame, match, table, { askNew: () => askNew(), showDaily, blip });
const pointer = listenToPointer(frame.board, match, table, () => remote.useKeys(false));

function finish(): void {
  // Three outcomes: the game finishes itself, a needed card is out of reach, or some column still
  // has a card face down.
  if (canAuto(match.game)) match.autoFinish();
  else toast(isOpen(match.game) ? OUT_OF_REACH : 'Turn over every card in the columns first');
}

const actions = {
  statsBtn: showStats,
  dailyBtn: showDaily,
  autoBtn: finish,
  setBtn: showSettings,
  replayBtn: match.restart,
  newBtn: () => askNew(),
  hintBtn: match.hint,
  undoBtn: match.doUndo,
} as const;
// The names are the buttons' ids. The remote clicks these same buttons, so its presses pass
// through here too.
for (const [id, act] of Object.entries(actions)) {
  frame.button(id as keyof typeof actions).addEventListener('click', () => {
    // A finger may still hold a card.
    pointer.cancel();
    act();
  });
}

addEventListener('keydown', (event) => {
  // An open panel takes every key, so none reaches the table behind it.
  if (panels.isOpen) {
    panels.key(event);
    return;
  }
  pointer.cancel();
  remote.key(event);
});
addEventListener('resize', () => {
  // The order matters: the cursor is placed from the table's layout, which depends on the frame's
  // size.
  frame.fit();
  table.refresh();
  refresh();
});
document.fonts.addEventListener('loadingdone', table.refresh);

/** In the maker's own apps: one that doesn't say what it runs on runs on a television. */
function isTv(): boolean {
  const bridge = globalThis.VizezOzure;
  try {
    // No bridge gives false, a bridge without isTv gives true, and otherwise its own answer
    // counts.
    return Boolean(bridge && (bridge.isTv?.() ?? true));
  } catch {
    return true;
  }
}

applyPrefs();
frame.help(isTv() ? HELP.tv : HELP.keys);
match.open();
// Comes after the deal, because showing the cursor needs cards to point at.
remote.useKeys(isTv());
setInterval(() => {
  // A hidden page doesn't tick, so the time away isn't counted.
  if (document.hidden) return;
  match.tick();
  frame.updateHud(match);
}, 1000);
focus();

openHook(
  '__sol',
  { S: () => match.game, WIN: () => WIN },
  { moveCards: match.moveCards, draw: match.draw, pile: (at: Pile) => pile(match.game, at), dailySeed },
);
