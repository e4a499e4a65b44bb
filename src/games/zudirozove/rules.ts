// The field with its walls and bricks, the balls and the paddle, in units: y downwards, seconds. Open below.

export const FW = 1200;
export const FH = 720;
const [COLS, MARGIN, GAP, BTOP] = [12, 36, 6, 92] as const;
export const BH = 34;
export const BW = (FW - 2 * MARGIN - (COLS - 1) * GAP) / COLS;
/** The paddle's middle, height and widths. */
export const PY = FH - 58;
export const PH = 22;
export const PW = 176;
const PW_WIDE = 272;
/** The ball's radius, and where it rests on the paddle. */
export const BR = 11;
export const REST_Y = PY - PH / 2 - BR;

const LAYOUTS: readonly { name: string; rows: readonly string[] }[] = [
  {
    name: 'Warm up',
    rows: ['............', '222222222222', '111111111111', '111111111111', '111111111111', '111111111111'],
  },
  {
    name: 'Pyramid',
    rows: ['.....22.....', '....2112....', '...211112...', '..21111112..', '.2111111112.', '211111111112'],
  },
  {
    name: 'Checkers',
    rows: ['2.2.2.2.2.2.', '.1.1.1.1.1.1', '2.2.2.2.2.2.', '.1.1.1.1.1.1', '2.2.2.2.2.2.', '.1.1.1.1.1.1'],
  },
  {
    name: 'Alien',
    rows: [
      '..1......1..',
      '...1....1...',
      '..22222222..',
      '.222.22.222.',
      '222222222222',
      '2.22222222.2',
      '2.2......2.2',
      '...33..33...',
    ],
  },
  {
    name: 'Diamond',
    rows: [
      '.....33.....',
      '....2112....',
      '...211112...',
      '..21133112..',
      '...211112...',
      '....2112....',
      '.....22.....',
    ],
  },
  {
    name: 'Pillars',
    rows: ['3.11.22.11.3', '2.11.22.11.2', '2.11.22.11.2', '2.11.22.11.2', '1.11.33.11.1'],
  },
  {
    name: 'Heart',
    rows: [
      '..33....33..',
      '.3113..3113.',
      '311113311113',
      '311111111113',
      '.3111111113.',
      '..31111113..',
      '...311113...',
      '....3113....',
    ],
  },
  {
    name: 'Vault',
    rows: [
      '333333333333',
      '3..........3',
      '3.22222222.3',
      '3.21111112.3',
      '3.22222222.3',
      '3..........3',
      '33333..33333',
    ],
  },
];
export const LEVELS = LAYOUTS.length;

/** By row. */
const ROWC = [
  '#ff3d7f',
  '#ff7a3d',
  '#ffc93d',
  '#3dff8f',
  '#3de6ff',
  '#4d84ff',
  '#a45bff',
  '#ff4dd8',
] as const;

export interface Brick {
  x: number;
  y: number;
  /** Hits left, and those that it took when it was new. */
  hp: number;
  max: number;
  color: string;
  /** From 1 to 0 after a hit. */
  flash: number;
  /** When it drops into its place. */
  born: number;
  /** Which cracks it gets. */
  v: number;
}

export const nameOf = (level: number): string => LAYOUTS[(level - 1) % LEVELS]!.name;

/** The layouts come again, with more and more bricks that take another hit. */
export function buildLevel(level: number, now: number): Brick[] {
  const extra = Math.floor((level - 1) / LEVELS);
  return LAYOUTS[(level - 1) % LEVELS]!.rows.flatMap((row, r) =>
    [...row].flatMap((cell, c): Brick[] => {
      if (cell === '.') return [];
      const isStronger = extra > 0 && (r + c + extra) % 3 === 0;
      const hp = Math.min(3, Number(cell) + (isStronger ? extra : 0));
      return [
        {
          x: MARGIN + (BW + GAP) * c,
          y: BTOP + (BH + GAP) * r,
          hp,
          max: hp,
          color: ROWC[r]!,
          flash: 0,
          born: now + 0.15 + 0.06 * r + 0.035 * Math.abs(c - 5.5),
          v: (7 * r + 3 * c) % 3,
        },
      ];
    }),
  );
}

export const speedFor = (level: number): number => Math.min(860, 540 + 32 * (level - 1));

export interface Ball {
  x: number;
  y: number;
  /** Its way, one unit long. */
  dx: number;
  dy: number;
  s: number;
  /** It rests on the paddle. */
  stuck: boolean;
  /** Where it was in the last frames. */
  trail: { x: number; y: number }[];
}

export interface Paddle {
  x: number;
  vx: number;
  w: number;
}

function brickAt(bricks: readonly Brick[], x: number, y: number): number {
  for (let at = 0; at < bricks.length; at += 1) {
    const brick = bricks[at]!;
    const dx = x - Math.min(brick.x + BW, Math.max(brick.x, x));
    const dy = y - Math.min(brick.y + BH, Math.max(brick.y, y));
    if (dx * dx + dy * dy < BR * BR) return at;
  }
  return -1;
}

const STEEPEST = 0.3;

/** A ball never flies so flat that the player has to wait for it. */
function keepSteep(ball: Ball): void {
  if (Math.abs(ball.dy) >= STEEPEST) return;
  ball.dy = ball.dy < 0 ? -STEEPEST : STEEPEST;
  ball.dx = Math.sqrt(1 - STEEPEST ** 2) * (ball.dx < 0 ? -1 : 1);
}

export interface Contacts {
  wall(): void;
  /** True when that was the last brick: the ball goes no further. */
  brick(at: number): boolean;
  paddle(ball: Ball): void;
}

function walls(ball: Ball, contacts: Contacts): void {
  const isLeft = ball.x < BR;
  if (!isLeft && ball.x <= FW - BR) return;
  ball.x = isLeft ? BR : FW - BR;
  ball.dx = isLeft ? Math.abs(ball.dx) : -Math.abs(ball.dx);
  contacts.wall();
}

function meetPaddle(ball: Ball, before: number, paddle: Paddle, contacts: Contacts): void {
  const top = PY - PH / 2;
  const isIn = ball.dy > 0 && ball.y + BR >= top && before + BR <= top + 6;
  if (!isIn || Math.abs(ball.x - paddle.x) > paddle.w / 2 + 0.8 * BR) return;
  const off = Math.min(1, Math.max(-1, (ball.x - paddle.x) / (paddle.w / 2)));
  const angle = 1.08 * off + Math.min(0.18, Math.max(-0.18, paddle.vx / 4000));
  ball.dx = Math.sin(angle);
  ball.dy = -Math.cos(angle);
  keepSteep(ball);
  ball.y = REST_Y;
  contacts.paddle(ball);
}

/** A short way, sideways first and then up or down. True when the level ended meanwhile. */
export function stepBall(
  ball: Ball,
  far: number,
  bricks: readonly Brick[],
  paddle: Paddle,
  contacts: Contacts,
): boolean {
  ball.x += ball.dx * far;
  walls(ball, contacts);
  const beside = brickAt(bricks, ball.x, ball.y);
  if (beside >= 0) {
    ball.x -= ball.dx * far;
    ball.dx = -ball.dx;
    if (contacts.brick(beside)) return true;
    keepSteep(ball);
  }
  const before = ball.y;
  ball.y += ball.dy * far;
  if (ball.y < BR) {
    ball.y = BR;
    ball.dy = Math.abs(ball.dy);
    contacts.wall();
  }
  const over = brickAt(bricks, ball.x, ball.y);
  if (over >= 0) {
    ball.y -= ball.dy * far;
    ball.dy = -ball.dy;
    if (contacts.brick(over)) return true;
    keepSteep(ball);
  }
  meetPaddle(ball, before, paddle, contacts);
  return false;
}

// ---- What falls out of bricks ----

interface PowerLook {
  label: string;
  color: string;
  /** Seconds that it lasts; 0 for what happens at once. */
  time: number;
  /** The paddle's width, and how fast the balls are, while it lasts. */
  paddle?: number;
  pace?: number;
  /** At once. */
  splits?: boolean;
}

/** A new one needs its line here, and its sign in ./pieces.ts. */
const ALL = {
  wide: { label: 'Wide paddle', color: '#3dff8f', time: 12, paddle: PW_WIDE },
  multi: { label: 'Multi-ball', color: '#ffc93d', time: 0, splits: true },
  slow: { label: 'Slow ball', color: '#3de6ff', time: 10, pace: 0.66 },
} satisfies Record<string, PowerLook>;
export type Power = keyof typeof ALL;
export const POWERS: Readonly<Record<Power, PowerLook>> = ALL;
export const POWER_IDS = Object.keys(ALL) as Power[];
