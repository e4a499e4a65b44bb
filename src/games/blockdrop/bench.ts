// Four rows go at once, over and over.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Block Drop, with four rows going at once',
  start() {
    // High numbers only: they leave each seven pieces in their order, so that the same moves always fit.
    const chance = Math.random;
    Math.random = () => (6 + chance()) / 7;
    const press = (key: string) => {
      for (const type of ['keydown', 'keyup']) dispatchEvent(new KeyboardEvent(type, { key }));
    };
    const KEYS: Record<string, string> = { '^': 'ArrowUp', '<': 'ArrowLeft', '>': 'ArrowRight' };
    /** Seventy pieces that leave the well empty; each ends with "!", or with "*" where it clears rows. */
    const MOVES =
      '!>>>!^!^>>!<<<!<<!^>>>!<!^^>>!^<<<<!<!^<<<<!<<<!^>>>>*>>>!^^!^<<<<!>>>!>!<<!^>>>>*^^<<<!^^' +
      '^>>>>!^>>!^<!^^>!>>>!!>!<<<!>>>!<<!^^^>>>>!<<<<!^>>>>*!^^<<<!<!>>!^^!<<<<!^>>>>*>>>!^^<<<!' +
      '^>>>!>!^<!<<<!^<<<<<!<<!>!>!<<!^^>>>!<<<<!^>>>>*>>>!^^<<<!!>>>!^>!<!^>>>>*<<<!^^^>>>>!^>>!' +
      '>!^^<!<<<<!^>>>>*';
    let [at, wait, last] = [0, 0, 0];
    const frame = (now: number) => {
      requestAnimationFrame(frame);
      wait -= Math.min(0.05, (now - last) / 1000);
      last = now;
      if (wait > 0) return;
      for (let key = KEYS[MOVES[at]!]; key; key = KEYS[MOVES[at]!]) {
        press(key);
        at += 1;
      }
      press('Enter');
      wait = MOVES[at] === '*' ? 0.45 : 0.1;
      at = (at + 1) % MOVES.length;
    };
    press('Enter');
    requestAnimationFrame(frame);
  },
};
