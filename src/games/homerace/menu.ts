// Before a game: how many people play. The TV takes the other colours.
import type { Rect } from '../kit/input.ts';
import { starPath } from '../shared/paint/glints.ts';
import { outlined } from '../shared/paint/pills.ts';
import { write } from '../shared/paint/texts.ts';
import type { Screen } from '../shared/screens/screens.ts';
import { toWhole } from '../shared/screens/stored.ts';
import { drawPin } from './pins.ts';
import { COLOURS } from './rules.ts';

type Context = CanvasRenderingContext2D;

const GOLD = '#ffd23f';
const KEY = 'homerace.humans';

function places(): { u: number; cards: Rect[] } {
  const { W, H } = Kit;
  const isWide = W > H;
  const u = isWide ? Math.min(W / 22, H / 12) : W / 15;
  const gap = 0.45 * u;
  if (isWide) {
    const w = Math.min(4.6 * u, (0.9 * W) / 4.3);
    const x = (W - 4 * w - 3 * gap) / 2;
    return { u, cards: COLOURS.map((place) => ({ x: x + place * (w + gap), y: 0.36 * H, w, h: 0.86 * w })) };
  }
  const [w, h] = [Math.min(0.8 * W, 9 * u), Math.min(0.11 * H, 2.3 * u)];
  return {
    u,
    cards: COLOURS.map((place) => ({ x: (W - w) / 2, y: 0.36 * H + place * (h + gap), w, h })),
  };
}

function drawChoice(c: Context, { x, y, w, h }: Rect, people: number, isChosen: boolean, t: number): void {
  c.save();
  c.translate(x + w / 2, y + h / 2);
  if (isChosen) c.scale(1.07 + 0.012 * Math.sin(5 * t), 1.07 + 0.012 * Math.sin(5 * t));
  const look = isChosen
    ? { tint: 'rgba(255,200,70,0.3)', edge: GOLD, glow: GOLD, t }
    : { tint: 'rgba(90,130,255,0.16)' };
  Kit.glass(c, -w / 2, -h / 2, w, h, 0.14 * h, look);
  const isRow = w > 2 * h;
  // In a row the pins stand beside the words, on a card above them.
  const [size, middle, foot] = isRow ? [0.44 * h, -0.24 * w, 0.2 * h] : [0.2 * w, 0, -0.06 * h];
  const apart = isRow ? 0.115 * w : 0.225 * w;
  for (const colour of COLOURS) {
    const at = middle + (colour - 1.5) * apart;
    const isPerson = colour < people;
    c.globalAlpha = isPerson ? 1 : 0.5;
    drawPin(c, colour, at, foot, size);
    const word = isPerson ? (people === 1 ? 'YOU' : `P${colour + 1}`) : 'TV';
    write(c, word, at, foot + 0.36 * size, { size: 0.34 * size, weight: 800 });
  }
  c.globalAlpha = 1;
  const words = people === 1 ? '1 person' : `${people} people`;
  const rest = people === 4 ? 'No TV players' : `+ ${4 - people} TV`;
  const [left, title, tip] = isRow ? [0.25 * w, -0.14 * h, 0.2 * h] : [0, 0.2 * h, 0.36 * h];
  const big = isRow ? 0.28 * h : 0.13 * h;
  write(c, words, left, title, { size: big, font: Kit.FONT, room: isRow ? 0.46 * w : 0.9 * w });
  write(c, rest, left, tip, { size: 0.72 * big, colour: 'rgba(220,232,255,0.8)' });
  c.restore();
}

interface MenuOptions {
  wins(): number;
  start(people: number): void;
}

export function openMenu({ wins, start }: MenuOptions): Screen & { readonly people: number } {
  let at = Kit.clamp(toWhole(Kit.store.get<unknown>(KEY, 1)), 1, 4) - 1;
  let age = 0;
  const go = () => {
    Kit.store.set(KEY, at + 1);
    start(at + 1);
  };
  const choose = (place: number) => {
    at = (place + 4) % 4;
    Kit.sfx.move();
  };
  return {
    get people() {
      return at + 1;
    },
    key(key, repeat) {
      if (key === 'ok') {
        if (!repeat) go();
      } else if (key === 'left' || key === 'up') choose(at - 1);
      else if (key === 'right' || key === 'down') choose(at + 1);
    },
    down(p) {
      const place = Kit.hit(places().cards, p);
      if (place === at) go();
      else if (place >= 0) choose(place);
    },
    update(dt) {
      age += dt;
    },
    draw() {},
    drawOver(c, t) {
      const { W, H } = Kit;
      const { u, cards } = places();
      c.fillStyle = 'rgba(4,10,36,0.74)';
      c.fillRect(-20, -20, W + 40, H + 40);
      c.save();
      c.translate(W / 2, 0.16 * H);
      const k = Kit.ease.back(Math.min(1, age / 0.5));
      c.scale(k, k);
      outlined(c, 'DOVI DAVU', 0, 0, 1.5 * u, { top: '#fff6c2', bottom: '#ffb703' });
      for (const side of [-1, 1]) {
        starPath(c, side * 5.6 * u, 0, 5, 0.6 * u, 0.27 * u, 0.15 * Math.sin(2 * t) * side);
        c.fillStyle = GOLD;
        c.fill();
        c.lineWidth = 0.07 * u;
        c.strokeStyle = '#8a5200';
        c.stroke();
      }
      c.restore();
      write(c, 'Who is playing?', W / 2, 0.29 * H, { size: 0.6 * u });
      for (const [place, card] of cards.entries()) if (place !== at) drawChoice(c, card, place + 1, false, t);
      drawChoice(c, cards[at]!, at + 1, true, t);
      const last = cards[3]!;
      const foot = last.y + last.h + (W > H ? 0.9 : 0.8) * u;
      const keys = Kit.touchFirst() ? 'Tap to choose and play' : '◀ ▶ choose  ·  OK play  ·  Back for games';
      const room = 0.94 * W;
      write(c, keys, W / 2, foot, { size: 0.48 * u, room });
      write(c, `★ Wins: ${wins()}`, W / 2, foot + 0.85 * u, { size: 0.5 * u, colour: GOLD });
      const rules = 'Roll a 6 to come out · stars are safe · 6, knock-out or home = roll again';
      write(c, rules, W / 2, foot + 1.65 * u, { size: 0.38 * u, colour: 'rgba(220,232,255,0.8)', room });
    },
  };
}
