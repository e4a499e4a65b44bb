// A ribbon with a few words that drops in from above, stays for a moment and goes again: "Level 3".
import { outlined } from './pills.ts';
import { type Cloth, ribbon } from './ribbon.ts';

/** Seconds until it goes, and until it is gone. */
const [STAY_S, GONE_S] = [2, 2.4] as const;

interface Banner {
  words: string;
  /** Where its middle comes to rest, in page pixels. */
  y: number;
  w: number;
  cloth: Cloth;
}

/** `age` is the seconds since it was called for. */
export function dropBanner(c: CanvasRenderingContext2D, age: number, { words, y, w, cloth }: Banner): void {
  if (age > GONE_S) return;
  const { W, H } = Kit;
  const h = Math.max(44, 0.085 * Math.min(W, H));
  const k =
    age < 0.5
      ? Kit.ease.back(age / 0.5)
      : 1 - Kit.ease.inOut(Kit.clamp((age - STAY_S) / (GONE_S - STAY_S), 0, 1));
  const at = Kit.lerp(-1.2 * h, y, k);
  c.save();
  c.globalAlpha = Kit.clamp(k, 0, 1);
  ribbon(c, W / 2, at, w, h, cloth);
  outlined(c, words, W / 2, at - 0.1 * h, 0.6 * h, { bottom: Kit.shade(cloth.top, 0.85) });
  c.restore();
}
