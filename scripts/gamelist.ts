// The page that `node scripts/game.js` opens in the program's window: every game by its name, and the screens that no
// other screen opens yet. Back leads to it from all of them.
import { openCameras } from '../src/ui/cameras/cameras.ts';
import { installCorner } from '../src/ui/frame/corner.ts';
import { focusButton, h } from '../src/ui/frame/dom.ts';
import { focus, install } from '../src/ui/frame/nav.ts';
import { openSection } from '../src/ui/frame/section.ts';
import { openGame } from '../src/ui/games/frame.ts';
import { openGames } from '../src/ui/games/games.ts';

declare const ALL_GAMES: readonly { id: string; title: string }[];
const LAST = 'gamelist.last';
const { pc } = globalThis;

const section = openSection({ title: 'Games', onClose: () => pc?.quit?.() });
const list = h('div');
Object.assign(list.style, { display: 'flex', flexWrap: 'wrap', gap: 'var(--s-3)' });
section.body.append(list);

function add(id: string, words: string, open: (back: () => void) => unknown): void {
  const made = focusButton('chip', start, words);
  function start(): void {
    // A page that is built anew opens what was open.
    sessionStorage.setItem(LAST, id);
    open(() => {
      sessionStorage.removeItem(LAST);
      focus(made);
    });
  }
  made.dataset.id = id;
  made.style.fontSize = 'var(--t-4)';
  list.append(made);
}

add('games', 'The games screen', openGames);
add('cameras', 'The cameras section', (onClose) => openCameras({ onClose }));
for (const { id, title } of ALL_GAMES.toSorted((a, b) => a.title.localeCompare(b.title))) {
  add(id, title, (back) => {
    const leave = () => {
      removeEventListener('message', hear);
      game.close();
      back();
    };
    const hear = ({ data }: MessageEvent) => data?.ririrIrez === 'exit' && leave();
    addEventListener('message', hear);
    const game = openGame({ id, name: title }, leave);
  });
}

installCorner();
install();
// Otherwise the next start would take this one for a crash.
pc?.ready?.();
const last = location.hash.slice(1) || sessionStorage.getItem(LAST);
history.replaceState(null, '', location.pathname);
const first = list.querySelector<HTMLElement>(last ? `[data-id="${last}"]` : 'button');
if (first) focus(first);
if (last) first?.click();
