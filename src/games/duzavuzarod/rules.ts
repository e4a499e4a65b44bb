// Ten-pin scoring. A frame is the list of the pins that each of its balls knocked down.

export const FRAMES = 10;
const LAST = FRAMES - 1;

type Frame = readonly number[];
const sum = (balls: readonly number[]) => balls.reduce((total, pins) => total + pins, 0);

/** The running scores; none where a frame still waits for its bonus, or hasn't been played. */
export function cumScores(frames: readonly Frame[]): (number | undefined)[] {
  const balls = frames.flat();
  let total = 0;
  let at = 0;
  return Array.from({ length: FRAMES }, (_, index) => {
    const frame = frames[index] ?? [];
    const from = at;
    at += frame.length;
    if (!frame.length) return undefined;
    const isOpen = sum(frame.slice(0, 2)) < 10;
    if (index === LAST) {
      if (frame.length < 3 && !(frame.length === 2 && isOpen)) return undefined;
      total += sum(frame);
      return total;
    }
    // A strike counts the two balls after it, a spare the one after it: three balls either way.
    const counted = isOpen ? 2 : 3;
    if (balls.length < from + counted) return undefined;
    total += sum(balls.slice(from, from + counted));
    return total;
  });
}

export const totalOf = (frames: readonly Frame[]): number =>
  cumScores(frames).findLast((score) => score !== undefined) ?? 0;

const digit = (pins: number) => (pins ? String(pins) : '-');

/** What stands in the small boxes of a frame. */
export function marks(frame: Frame, index: number): string[] {
  if (index < LAST && frame[0] === 10) return ['', 'X'];
  let [left, isFresh] = [10, true];
  return frame.map((pins) => {
    const isClear = pins === left;
    const mark = isClear ? (isFresh ? 'X' : '/') : digit(pins);
    left = isClear ? 10 : left - pins;
    isFresh = isClear;
    return mark;
  });
}

export interface FrameState {
  isOver: boolean;
  /** The next ball of the frame finds ten pins. */
  racksAgain: boolean;
}

export function frameState(frame: Frame, index: number): FrameState {
  const [first = 0, second = 0] = frame;
  if (index < LAST) return { isOver: first === 10 || frame.length === 2, racksAgain: false };
  if (frame.length === 1) return { isOver: false, racksAgain: first === 10 };
  if (frame.length === 3) return { isOver: true, racksAgain: false };
  if (first === 10) return { isOver: false, racksAgain: second === 10 };
  const isSpare = first + second === 10;
  return { isOver: !isSpare, racksAgain: isSpare };
}
