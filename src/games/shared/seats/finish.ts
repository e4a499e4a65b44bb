// The end of a race: a panel on which OK or a press plays again, and an arrow or its button leads back to who plays.
import type { Point, Rect } from '../../kit/input.ts';
import { pill } from '../paint/pills.ts';
import { write } from '../paint/texts.ts';
import { endPanel, hitsOnPanel, panelRect } from '../screens/panel.ts';

type Context = CanvasRenderingContext2D;

/** Seconds until a press counts: until then it was meant for the game. */
const READY_S = 1.4;

interface FinishOptions {
  /** Asked for in each frame, so that it follows the window. The lowest 170 u belong to the two choices. */
  size(): { w: number; h: number; u: number };
  /** Of the winner. */
  colour: string;
  /** A person won: light shines from behind. */
  cheers: boolean;
  /** Seconds until the panel comes up. */
  comes?: number;
  draw(c: Context, panel: Rect, u: number, t: number): void;
  again(): void;
  menu(): void;
}

export interface Finish {
  readonly age: number;
  key(key: string, repeat: boolean): void;
  down(p: Point): void;
  update(dt: number): void;
  draw(c: Context, t: number): void;
}

export function openFinish(options: FinishOptions): Finish {
  const { colour, cheers, comes = 0, again, menu } = options;
  let age = 0;
  const button = (): Rect => {
    const { w, h, u } = options.size();
    const { x, y } = panelRect({ w, h });
    return { x: x + w / 2 - 190 * u, y: y + h - 84 * u, w: 380 * u, h: 58 * u };
  };
  const leave = () => {
    Kit.sfx.move();
    menu();
  };
  return {
    get age() {
      return age;
    },
    key(key, repeat) {
      if (age < READY_S || repeat) return;
      if (key === 'ok' || key === 'restart') again();
      else if (key !== 'undo') leave();
    },
    down(p) {
      if (age < READY_S) return;
      if (hitsOnPanel(button(), age - comes, p)) leave();
      else again();
    },
    update(dt) {
      age += dt;
    },
    draw(c, t) {
      const { w, h, u } = options.size();
      const fill = [Kit.shade(colour, -0.25), Kit.shade(colour, -0.78)] as const;
      const rays = cheers ? { rays: Kit.shade(colour, 0.5) } : {};
      endPanel(c, age - comes, { w, h, fill, ...rays }, () => {
        const panel = panelRect({ w, h });
        options.draw(c, panel, u, t);
        const touch = Kit.touchFirst();
        c.globalAlpha = age < READY_S ? 0.4 : 1;
        const words = touch ? 'Tap to play again' : 'OK  play again';
        write(c, words, panel.x + w / 2, panel.y + h - 122 * u, { size: 44 * u, colour: '#bfe9ff' });
        pill(c, button(), touch ? 'Change players' : 'Arrows  change players');
        c.globalAlpha = 1;
      });
    },
  };
}
