// The choice of the TV's level, over a match that plays itself.
import { neonCard, neonText } from '../shared/arcade/signs.ts';
import { type CardMenu, cardMenu } from '../shared/screens/cards.ts';
import { CYAN, MAG } from './effects.ts';
import { LEVELS } from './rules.ts';
import { totalWins, type Wins, winsOf } from './screens.ts';

type Context = CanvasRenderingContext2D;

/**
 * In the order of LEVELS: each level needs a colour here, as the cards look it up by place.
 */
const RIMS = [CYAN, '#b98bff', MAG] as const;
const TIPS = [
  'Hold ▲ ▼ to move',
  'the ball speeds up every hit',
  "hit with the paddle's edge to angle it",
  'first to 7 wins',
] as const;

interface Options {
  wins: Wins;
  /** The longest rally of all. */
  longest(): number;
  level(): number;
  choose(level: number): void;
  start(): void;
  behind(c: Context): void;
  update(dt: number): void;
}

/** Both words in the light of their half of the court. */
function drawTitle(c: Context, x: number, y: number, size: number, room: number): void {
  // Measured at the plain size; the scale `k` is worked out from these widths and applied when
  // drawing.
  c.font = `700 ${size}px ${Kit.FONT}`;
  const [left, right] = ['DIZI', 'ZADE'].map((word) => c.measureText(word).width) as [number, number];
  const k = Math.min(1.3, room / (left + right + 0.24 * size));
  // Shifts the seam so that the pair, not the seam, sits on `x`. Widths of 100 and 120 at scale 1
  // move it 10 to the left, and both outer ends are then equally far from `x`.
  const gap = x + (k * (left - right)) / 2;
  neonText(c, 'DIZI', gap - 0.12 * size, y, k * size, CYAN, 'right');
  neonText(c, 'ZADE', gap + 0.12 * size, y, k * size, MAG, 'left');
}

export const levelMenu = ({ wins, longest, level, choose, start, behind, update }: Options): CardMenu =>
  cardMenu({
    title: 'DIZI ZADE',
    drawTitle,
    cards: () =>
      LEVELS.map(({ id, name, icon, tip }, at) => ({
        name,
        icon,
        tip,
        // In a tall window the cards are low: the sign says the rest.
        get foot() {
          // A getter, so the count is read from the shared `wins` each time the foot is asked for.
          return `🏆 ${Kit.W > Kit.H ? winsOf(wins[id]) : wins[id]}`;
        },
        accent: RIMS[at]!,
        choose: start,
      })),
    first: level,
    moved: choose,
    arrows: 'how good is the TV',
    tap: 'Tap how good the TV is',
    feet() {
      const total = totalWins(wins);
      return [
        TIPS.slice(0, 2),
        TIPS.slice(2),
        ...(total ? [`🏆 ${winsOf(total)} in all  ·  longest rally ${longest()}`] : []),
      ];
    },
    behind,
    strip: 'rgba(10,5,34,0.72)',
    update,
    paper(c, { x, y, w, h }, { accent = CYAN }, isLit, t) {
      const r = 0.1 * Math.min(w, h);
      // The glow goes down before the card, which is then painted over it. Its line swings between
      // 8 and 16 wide, about once a second.
      if (isLit) {
        Kit.roundRect(c, x, y, w, h, r);
        c.lineWidth = 12 + 4 * Math.sin(6 * t);
        c.strokeStyle = Kit.rgba(accent, 0.35);
        c.stroke();
      }
      const fill = isLit ? ['#4a2590', '#1c0e48'] : ['#24124f', '#110829'];
      neonCard(c, { x, y, w, h }, r, isLit ? accent : '#5a4690', fill);
    },
  });
