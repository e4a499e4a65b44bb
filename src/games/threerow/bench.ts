// Sparks follow the sweep over the winning line, again and again.
import type { GameScene } from '../../../bench/scene.ts';

export const scene: GameScene = {
  what: 'Zad-Ovu-Vir Izor, with a line being won all the time',
  stored: { 'threerow.mode': 3 },
  start() {
    const press = (keys: string) => {
      for (const key of keys.split(' ')) dispatchEvent(new KeyboardEvent('keydown', { key }));
    };
    // If the cursor starts in the centre, marks one, three and five fill the middle row, centre,
    // left, right, while two and four go to the top row: the fifth wins.
    const win = () => {
      press(
        'Enter ArrowUp Enter ArrowDown ArrowLeft Enter ArrowUp Enter ArrowDown ArrowRight ArrowRight Enter',
      );
    };
    press('Enter');
    win();
    setInterval(() => {
      press('r');
      win();
    }, 1000);
  },
};
