// Hides the whole canvas while the remote is passed on, so that nobody sees another's hand.

import { downward } from '../../base/gradients.ts';
import type { Point } from '../../kit/input.ts';
import { outlined } from '../paint/pills.ts';
import { write } from '../paint/texts.ts';
import type { Player } from './seats.ts';

/**
 * Builds a screen that names the next player and waits for one press before handing control back.
 * Time reaches it only through `update`, and that age decides both whether a press counts and how
 * bright the prompt is. OK and a tap anywhere end in the same `open`, which calls `ready`. Drawing
 * doesn't check whether it has been opened, so its owner must stop drawing it.
 */
type Context = CanvasRenderingContext2D;

/** Until then a press was meant for the game before. */
const DEAF_S = 0.4;

export interface Cover {
  readonly player: Player;
  key(key: string, repeat: boolean): void;
  down(p: Point): void;
  update(dt: number): void;
  draw(c: Context, t: number): void;
}

function drawRemote(c: Context, x: number, y: number, h: number, t: number): void {
  const w = 0.41 * h;
  c.save();
  // From here the origin is the remote's middle, so it swings about its centre.
  c.translate(x, y);
  c.rotate(0.12 * Math.sin(2 * t));
  Kit.roundRect(c, -w / 2, -h / 2, w, h, 0.42 * w);
  c.fillStyle = downward(c, -h / 2, h / 2, { 0: '#4b5488', 1: '#1b2145' });
  c.fill();
  c.lineWidth = 0.025 * h;
  c.strokeStyle = 'rgba(255,255,255,0.5)';
  c.stroke();
  const disc = (dx: number, dy: number, r: number, colour: string) => {
    c.beginPath();
    c.arc(dx, dy, r, 0, 2 * Math.PI);
    c.fillStyle = colour;
    c.fill();
  };
  disc(0, -0.22 * h, 0.3 * w, 'rgba(255,255,255,0.16)');
  disc(0, -0.22 * h, 0.17 * w, '#ffd23f');
  for (let button = 0; button < 6; button += 1) {
    // Two columns, three rows: button 3 is odd, so right, and floor(3 / 2) = 1 puts it at 0.19 h.
    disc((button % 2 ? 1 : -1) * 0.2 * w, (0.06 + 0.13 * Math.floor(button / 2)) * h, 0.075 * w, '#e4e9f7');
  }
  c.restore();
}

/** `ready` is called once, by a fresh press: one that is only held was meant for what came before. */
export function openCover(
  player: Player,
  ready: () => void,
  plea = 'Everyone else, look away from the screen!',
): Cover {
  let age = 0;
  let isOpen = true;
  const open = () => {
    // An early press is dropped, not kept for later.
    if (!isOpen || age < DEAF_S) return;
    // Closed before `ready` runs, so a press arriving during that call can't start it twice.
    isOpen = false;
    Kit.sfx.pick();
    ready();
  };
  return {
    player,
    key(key, repeat) {
      if (key === 'ok' && !repeat) open();
    },
    down: open,
    update(dt) {
      age += dt;
    },
    draw(c, t) {
      const { W, H, shade } = Kit;
      // At 1920 × 1080 this is min(192, 100) = 100, a title of 86.
      const unit = Math.min(W / 10, H / 10.8);
      c.fillStyle = downward(c, 0, H, { 0: shade(player.colour, -0.45), 1: shade(player.colour, -0.85) });
      // Reaches 20 past each edge, so a slightly shifted canvas shows no gap.
      c.fillRect(-20, -20, W + 40, H + 40);
      drawRemote(c, W / 2, 0.29 * H, Math.min(0.36 * H, 0.6 * W), t);
      const room = 0.92 * W;
      outlined(c, `Pass the remote to ${player.name}`, W / 2, 0.56 * H, 0.86 * unit, {
        bottom: '#ffe9a8',
        room,
      });
      write(c, plea, W / 2, 0.66 * H, { size: 0.4 * unit, room });
      // Once presses count it pulses between 0.4 and 1, always brighter than the 0.3 before.
      c.globalAlpha = age < DEAF_S ? 0.3 : 0.7 + 0.3 * Math.sin(5 * t);
      const when = Kit.touchFirst() ? 'Tap when ready' : 'Press OK when ready';
      write(c, when, W / 2, 0.77 * H, { size: 0.5 * unit, colour: '#ffd23f', room });
      c.globalAlpha = 1;
    },
  };
}
