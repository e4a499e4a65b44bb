// After a win the cards leave the foundations one by one and bounce across the window.
import { copy, picture } from '../base/pictures.ts';
import { drawCardCanvas } from './cards.ts';
import { FOUNDATIONS, type Game } from './deals.ts';
import type { Frame } from './frame.ts';
import { placeOf } from './layout.ts';
import type { Table } from './table.ts';

/** Two for each frame of a common screen. */
const STEPS_A_SECOND = 120;
/**
 * One frame makes up at most 8 steps, which is 8 / 120 s or about 67 ms of flight. After a longer
 * pause the card flies on from where it was instead of leaping ahead.
 */
const MOST_STEPS = 8;
const GRAVITY = 0.55;
/**
 * A card that lands at 20 a step leaves the floor upwards at 15.6.
 */
const BOUNCE = -0.78;
const LAST_MS = 600;
const FINEST = 2;

/**
 * The place is that of the upper left corner in the root's own pixels; `across` and `down` are
 * pixels a step, not a second.
 */
interface Flight {
  look: HTMLCanvasElement;
  x: number;
  y: number;
  across: number;
  down: number;
}

export interface Celebration {
  /** `done` is called once: at any press or key, which then does nothing else, or after the last card. */
  celebrate(game: Game, done: () => void): void;
  /** Stops it without a word, and takes its trails away. */
  clearFx(): void;
}

export function makeCelebration({ root, board, fx }: Frame, table: Table): Celebration {
  // Does nothing while no celebration runs. Each one puts its own here, which sets this back, so
  // that a second call does no harm.
  let stop = () => {};

  // Needs all 13 cards on each foundation, since the queue reads every depth.
  function celebrate(game: Game, done: () => void): void {
    stop();
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) {
      done();
      return;
    }
    // The rectangle is measured after the CSS scaling and clientWidth before it: 1320 / 1100 gives
    // 1.2.
    const scale = root.getBoundingClientRect().width / root.clientWidth;
    const ratio = Math.min(FINEST, scale * window.devicePixelRatio);
    const [W, H] = [root.clientWidth, root.clientHeight];
    Object.assign(fx, { hidden: false, width: Math.round(W * ratio), height: Math.round(H * ratio) });
    fx.classList.remove('over');
    const c = fx.getContext('2d') as CanvasRenderingContext2D;
    // This has to follow the sizing, because a canvas forgets its transform when its size is set.
    c.setTransform(ratio, 0, 0, ratio, 0, 0);

    const { cw, ch } = table.layout;
    const [stage, felt] = [root.getBoundingClientRect(), board.getBoundingClientRect()];
    // Kings first.
    const queue = Array.from({ length: 13 }, (_, depth) =>
      FOUNDATIONS.map((at) => ({ id: game.found[at.index]![12 - depth]!.id, at })),
    ).flat();
    let flight: Flight | undefined;
    let [request, before, owed] = [0, performance.now(), 0];
    let last: number | undefined;

    function launch(): Flight | undefined {
      const next = queue.shift();
      if (!next) return undefined;
      table.hide(next.id);
      // This place counts from the board, but the canvas covers the root. The gap between the two
      // is measured in window pixels and so is divided by the scale.
      const { x, y } = placeOf(table.layout, next.at);
      return {
        look: picture(cw, ch, (p) => drawCardCanvas(p, next.id, 0, 0, cw), ratio),
        x: x + (felt.left - stage.left) / scale,
        y: y + (felt.top - stage.top) / scale,
        across: (2 + 4 * Math.random()) * (Math.random() < 0.5 ? -1 : 1),
        down: -6 * Math.random(),
      };
    }

    /** Whether the card is still to be seen. */
    function step(card: Flight): boolean {
      card.down += GRAVITY;
      card.x += card.across;
      card.y += card.down;
      if (card.y + ch > H) {
        card.y = H - ch;
        card.down *= BOUNCE;
      }
      // Nothing wipes the canvas between steps, so the copies stay as the trail.
      copy(c, card.look, card.x, card.y);
      return card.x > -cw && card.x < W;
    }

    function frame(now: number): void {
      request = requestAnimationFrame(frame);
      // At 60 frames a second each frame adds 2 steps. At 144 it adds 0.83, and the fraction waits
      // for the next frame.
      owed = Math.min(MOST_STEPS, owed + ((now - before) / 1000) * STEPS_A_SECOND);
      before = now;
      flight ??= launch();
      for (; flight && owed >= 1; owed -= 1) if (!step(flight)) flight = undefined;
      // Frames go on until the timer fires, and `??=` keeps them from setting another.
      if (!flight && !queue.length) last ??= window.setTimeout(end, LAST_MS);
    }

    function end(): void {
      // The listeners and the timer are gone before `done` runs, so it can start something new.
      stop();
      fx.classList.add('over');
      done();
    }

    function endByPress(event: Event): void {
      event.preventDefault();
      event.stopImmediatePropagation();
      end();
    }

    stop = () => {
      cancelAnimationFrame(request);
      clearTimeout(last);
      for (const type of ['keydown', 'pointerdown']) removeEventListener(type, endByPress, true);
      stop = () => {};
    };
    for (const type of ['keydown', 'pointerdown']) addEventListener(type, endByPress, true);
    request = requestAnimationFrame(frame);
  }

  return {
    celebrate,
    clearFx() {
      stop();
      // An empty canvas gives its memory back.
      Object.assign(fx, { hidden: true, width: 0, height: 0 });
    },
  };
}
