// The field with all that flies in it, drawn from the state of the game.
import { downward } from '../base/gradients.ts';
import { castShadow, copy, picture } from '../base/pictures.ts';
import { alienSprite } from './aliens.ts';
import { glow, put } from './art.ts';
import { bombSprite, bossSprite, dropSprite, flameSprite, shipSprite, shotSprite } from './craft.ts';
import type { Layout } from './layout.ts';
import { type Boss, type Bunker, ENDING_S, FW, type Game, SHIP_Y } from './rules.ts';
import { SC, SR } from './shields.ts';

/**
 * Draws one frame of the field from the state of the game, in which it changes nothing but a
 * bunker's dirty mark. drawField goes from back to front: shields, mothership, aliens, drops,
 * shots, ship and rings, so a later one covers an earlier one. Layout turns units of the field
 * into page pixels, and the bodies are mostly copies of kept pictures placed with put. The shields
 * are painted here and kept until one changes or the scale does.
 */
type Context = CanvasRenderingContext2D;

/** Room for the light round a shield, in units of the field. */
const MARGIN = 1.2;
/**
 * Weak keys, so a picture goes with its bunker and a new set of bunkers needs no clearing.
 */
const shields = new WeakMap<Bunker, { s: number; made: HTMLCanvasElement }>();

/** Crystals with a seam between them. Where nothing lies over one, its upper edge catches the light. */
function drawBunker({ cells }: Bunker, s: number): HTMLCanvasElement {
  const cs = 1.15 * s;
  const [w, h, margin] = [SC * cs, SR * cs, MARGIN * s];
  return picture(w + 2 * margin, h + 2 * margin, (p) => {
    p.translate(Math.round(margin), Math.round(margin));
    const path = (isShown: (at: number) => boolean, high?: number) => {
      p.beginPath();
      for (const [at, solid] of cells.entries()) {
        if (!solid || !isShown(at)) continue;
        const [column, row] = [at % SC, Math.floor(at / SC)];
        const [x, y] = [Math.round(column * cs), Math.round(row * cs)];
        // Both edges are rounded before 1 is taken off, so the seam is 1 pixel wide even at uneven
        // sizes: with cs = 11.5 the first two columns are 11 and 10 wide.
        const side = Math.round((column + 1) * cs) - x - 1;
        p.rect(x, y, side, high ?? Math.round((row + 1) * cs) - y - 1);
      }
    };
    path(() => true);
    p.fillStyle = downward(p, 0, h, { 0: '#c4fff2', 0.35: '#4fe3cf', 1: '#0b6f8c' });
    castShadow(p, 'rgba(79,227,207,0.8)', 0.9 * s);
    p.fill();
    p.shadowColor = 'transparent';
    // Each crystal is cut a little differently.
    path((at) => (at * 7 + Math.floor(at / SC) * 3) % 5 < 2);
    p.fillStyle = 'rgba(255,255,255,0.13)';
    p.fill();
    // The cells lie row by row, so at - SC is the one right above; the first SC have none.
    path((at) => at < SC || !cells[at - SC], Math.max(1, 0.25 * cs));
    p.fillStyle = 'rgba(255,255,255,0.55)';
    p.fill();
  });
}

function drawShields(c: Context, { bunkers }: Game, { X, Y, s }: Layout): void {
  for (const bunker of bunkers) {
    let shield = shields.get(bunker);
    // Whatever changes a cell has to set dirty, or the old picture stays.
    if (!shield || bunker.dirty || shield.s !== s) {
      shield = { s, made: drawBunker(bunker, s) };
      shields.set(bunker, shield);
      bunker.dirty = false;
    }
    copy(c, shield.made, X(bunker.x0) - MARGIN * s, Y(bunker.y0) - MARGIN * s);
  }
}

function drawBoss(c: Context, boss: Boss, { X, Y, s, U }: Layout, t: number): void {
  const [w, h] = [44 * s, 20 * s];
  const shiver = boss.dying > 0 ? (2 * Math.random() - 1) * 3 * U : 0;
  const [x, y] = [X(boss.x) + shiver, Y(boss.y)];
  glow(c, '#ff3d6e', x, y, 0.9 * w, 0.5 + 0.2 * Math.sin(6 * t));
  const isWhite = boss.flash > 0 || (boss.dying > 0 && Math.sin(40 * t) > 0);
  put(c, bossSprite(w, h, isWhite), x, y - 0.05 * h);
  // Each lamp is one radian behind its left neighbour, so the lit ones seem to run to the right.
  // They stand at -12, -6, 0, 6 and 12 units, on the hull's dark belt.
  for (let light = 0; light < 5; light += 1) {
    const isLit = Math.sin(6 * t - light) > 0;
    const at = x + (light - 2) * 6 * s;
    glow(c, isLit ? '#ffd23f' : '#ff3d6e', at, y + 3.2 * s, (isLit ? 3.4 : 2) * s);
  }
}

function drawAliens(c: Context, { aliens, gameT }: Game, { X, Y, s }: Layout): void {
  for (const { alive, mode, k, type, r, x, y, rot } of aliens) {
    if (!alive || (mode === 'enter' && k < 0)) continue;
    // Divers change frame 9 times a second, the others 2.6 times; adding r makes neighbouring rows
    // show opposite frames.
    const frame = (mode === 'dive' ? Math.floor(9 * gameT) : Math.floor(2.6 * gameT) + r) % 2;
    const made = alienSprite(type, frame, s);
    put(c, made, X(x), Y(y), Math.abs(rot) > 0.02 ? rot : 0);
  }
}

function drawDrops(c: Context, { drops }: Game, { X, Y, s }: Layout): void {
  const size = 7 * s;
  for (const { x, y, t } of drops) {
    glow(c, '#ffd23f', X(x), Y(y), 2.4 * size, 0.6 + 0.25 * Math.sin(8 * t));
    c.save();
    c.translate(X(x), Y(y));
    c.rotate(0.25 * Math.sin(3 * t));
    const k = 1 + 0.06 * Math.sin(6 * t);
    c.scale(k, k);
    put(c, dropSprite(size), 0, 0);
    c.restore();
  }
}

function drawShots(c: Context, { shots, bombs }: Game, { X, Y, s }: Layout): void {
  const [w, h] = [3 * s, 8 * s];
  for (const { x, y } of shots) put(c, shotSprite(w, h), X(x), Y(y));
  for (const { x, y, big } of bombs) {
    const size = (big ? 6.5 : 5) * s;
    put(c, bombSprite(big, size), X(x), Y(y));
  }
}

function drawShip(c: Context, { ship, doubleT, state }: Game, { X, Y, s, U }: Layout, t: number): void {
  if (ship.dead > 0 || state === 'over') return;
  const w = 11 * s;
  const [fw, fh] = [0.22 * w, 0.55 * w];
  const flame = flameSprite(fw, fh);
  c.save();
  c.translate(X(ship.x), Y(SHIP_Y));
  if (Math.abs(ship.tilt) > 0.01) c.rotate(ship.tilt);
  if (ship.inv > 0 && Math.sin(28 * t) > 0) c.globalAlpha = 0.35;
  // Stretching the one kept picture spares a new one for each length, which goes from 0.88 to 1.22
  // of fh. The ship is put on afterwards and covers the upper ends.
  for (const side of [-1, 1]) {
    const long = fh * (1 + 0.12 * Math.sin(50 * t) + 0.1 * Math.random());
    c.drawImage(flame, side * 0.06 * w - fw / 2, 0.3 * w, fw, long);
  }
  put(c, shipSprite(w), 0, 0);
  // Ends the blinking of the ship here, since glow multiplies its own alpha with this one.
  c.globalAlpha = 1;
  if (doubleT > 0) {
    // During the last ENDING_S the light blinks between 0.2 and 0.55.
    const alpha = doubleT < ENDING_S && Math.sin(16 * t) < 0 ? 0.2 : 0.55;
    for (const side of [-1, 1]) glow(c, '#ffd23f', side * 0.42 * w, 0.15 * w, 0.6 * w, alpha);
  }
  if (ship.inv > 0) {
    c.beginPath();
    c.arc(0, 0, 0.7 * w, 0, 2 * Math.PI);
    c.lineWidth = 3 * U;
    c.strokeStyle = Kit.rgba('#7ae0ff', 0.25 + 0.2 * Math.sin(10 * t));
    c.stroke();
  }
  c.restore();
}

function drawRings(c: Context, { rings }: Game, { X, Y, s, U }: Layout): void {
  for (const { x, y, t, max, r, color, flash, only } of rings) {
    const k = Math.min(1, t / max);
    // The flash grows from 0.6 to 1.2 of its base size while it fades: at half its time it is at
    // 0.9 and half strength. With only set, no ring follows.
    if (flash) glow(c, color, X(x), Y(y), 2 * r * s * (only ? 1.4 : 1.2) * (0.6 + 0.6 * k), 1 - k);
    if (only) continue;
    c.beginPath();
    c.arc(X(x), Y(y), r * s * Kit.ease.out(k), 0, 2 * Math.PI);
    c.globalAlpha = 1 - k;
    c.lineWidth = 5 * U * (1 - k) + 1;
    c.strokeStyle = color;
    c.stroke();
    c.globalAlpha = 1;
  }
}

export function drawField(c: Context, game: Game, layout: Layout, t: number): void {
  const { H, top, X } = layout;
  c.fillStyle = 'rgba(122,160,255,0.1)';
  // The side lines are 2 pixels wide and leave 2 pixels free between them and the field.
  c.fillRect(X(0) - 4, top, 2, H - top);
  c.fillRect(X(FW) + 2, top, 2, H - top);
  drawShields(c, game, layout);
  if (game.boss) drawBoss(c, game.boss, layout, t);
  drawAliens(c, game, layout);
  drawDrops(c, game, layout);
  drawShots(c, game, layout);
  drawShip(c, game, layout, t);
  drawRings(c, game, layout);
}
