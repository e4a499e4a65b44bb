// Vid Az Iro: charades for one to four teams. Joins the game with its screens, the remote, touch and mouse.
import { openHook } from '../base/hook.ts';
import { fetchSigns } from '../shared/paint/texts.ts';
import { type Screen, type ScreenKey, startScreens } from '../shared/screens/screens.ts';
import { drawOver, drawSummary, OVER_S, SUMMARY_S } from './ending.ts';
import { layOut } from './layout.ts';
import { openMatch, type State } from './match.ts';
import { drawMenu, menuKey } from './menu.ts';
import { entriesOf } from './rules.ts';
import { drawStage } from './stage.ts';
import { clearTaps, tap } from './taps.ts';
import { drawPlay, drawReady } from './turn.ts';

type Context = CanvasRenderingContext2D;

const game = openMatch();
const { match } = game;

/** The press that started the turn must not count in it. */
const DEAF_S = 0.25;

function overKey(key: ScreenKey): void {
  if (key === 'ok') (match.overBtn ? game.toMenu : game.startGame)();
  else if (key !== 'undo' && key !== 'restart') {
    match.overBtn = 1 - match.overBtn;
    Kit.sfx.move();
  }
}

const keys: Readonly<Record<State, (key: ScreenKey) => void>> = {
  menu: (key) => menuKey(game, key),
  ready(key) {
    if (key === 'ok') game.startCountdown();
  },
  count() {},
  play(key) {
    if (key === 'ok') game.gotIt();
    else if (key === 'right') game.skipIt();
    else if (key === 'left') game.undo();
  },
  summary(key) {
    if (key === 'ok' && match.stateT > SUMMARY_S) game.afterSummary();
  },
  over(key) {
    if (match.stateT >= OVER_S) overKey(key);
  },
};

const screens: Readonly<Record<State, (c: Context, t: number) => void>> = {
  menu: (c, t) => drawMenu(c, t, game),
  ready: (c) => drawReady(c, game),
  count: (c) => drawReady(c, game),
  play: (c, t) => drawPlay(c, t, game),
  summary: (c) => drawSummary(c, game),
  over: (c, t) => drawOver(c, t, game),
};

/** These lie over the words that still fly. */
const isPanel = () => match.state === 'summary' || match.state === 'over';

/** Where the last key went down: whoever passes the remote on may still be pressing. */
let pressedIn: State = 'menu';

const screen: Screen = {
  key(key, repeat) {
    const { state, stateT } = match;
    if (state === 'play' && stateT < DEAF_S) return;
    if (!repeat) pressedIn = state;
    const runsOn = pressedIn === state && (state === 'play' || (state === 'menu' && key !== 'ok'));
    if (!repeat || runsOn) keys[state](key);
  },
  down: tap,
  update: game.update,
  draw(c, t) {
    clearTaps();
    if (!isPanel()) screens[match.state](c, t);
  },
  drawOver(c, t) {
    if (isPanel()) screens[match.state](c, t);
  },
};

openHook(
  '__vidaziro',
  {
    state: () => match.state,
    phase: () => match.state,
    extra: () => ({
      games: match.gamesDone,
      round: match.round,
      team: match.team,
      scores: match.scores,
      best: match.best,
      words: entriesOf(0, 1).length,
      easy: entriesOf(0, 0).length,
    }),
  },
  {},
);

Kit.onResize((W, H) => {
  if (W && H) match.layout = layOut(W, H);
});
// The actor holds the remote: nothing on the stage but the play. M turns the sound off.
startScreens(
  { screen },
  'screen',
  (c, t) => drawStage(c, t, match.layout),
  () => undefined,
);
fetchSigns('🎭🙈🤫🔘🐾🏃👷⚽🍕🏠🗺😊🎬');
