// The games screen: a card for each listed game with its record, and the chosen game in a frame over the window.
import { clearCorner, showCorner } from '../frame/corner.ts';
import { focusButton, h } from '../frame/dom.ts';
import { focus, push } from '../frame/nav.ts';
import { openSection } from '../frame/section.ts';
import { get, set, storage } from '../frame/store.ts';

interface Game {
  id: string;
  name: string;
  icon: string;
  label(record: number): string;
}

const GAMES: readonly Game[] = [
  { id: 'blockburst', name: 'Zavid Irazi', icon: '💥', label: (v) => `Best: ${v}` },
  { id: 'colorpour', name: 'Dirur Ezaz', icon: '🧪', label: (v) => `Level ${v} done` },
  { id: 'skyhop', name: 'Dev Eze 3D', icon: '🧗', label: (v) => `Best: ${v} m` },
];

const finite = (value: unknown): number => (typeof value === 'number' && Number.isFinite(value) ? value : 0);

/** What a 3D game keeps for itself. It sends no messages. */
function ownBest(id: string): number {
  try {
    return finite(JSON.parse(storage.getItem(`parlune3d.${id}`) ?? 'null')?.best);
  } catch {
    return 0;
  }
}

const recordOf = (id: string): number => Math.max(finite(get(`game.${id}`)), ownBest(id));

/** Keeps the record that a game's page reports, when the game is listed and has not done better before. */
function keepRecord(id: unknown, value: unknown): void {
  const game = GAMES.find((game) => game.id === id);
  const record = Number(value);
  if (game && Number.isFinite(record) && record > recordOf(game.id)) set(`game.${game.id}`, record);
}

/** What a game's page has on its window, when it is a 3D one. */
interface GameWindow extends Window {
  __game?: { state?: unknown };
}

const isBack = (event: KeyboardEvent, page: GameWindow) =>
  event.key === 'Backspace' ||
  event.key === 'BrowserBack' ||
  (event.key === 'Escape' && page.__game?.state === 'title');

interface OpenGame {
  frame: HTMLIFrameElement;
  close(): void;
}

/** Shows a game's page over the whole window. `leave` is called when the player goes back out of it. */
function play(game: Game, leave: () => void): OpenGame {
  const frame = h('iframe.game', {
    title: game.name,
    src: `shared/games/${game.id}.html`,
    on: { load: enter },
  });
  const failed = h('div.game-failed', "This game can't open right now.");

  /** The game's window, which has the keys now. None when its page can't be reached: then they stay here. */
  function giveKeys(): GameWindow | undefined {
    try {
      const page = frame.contentWindow as GameWindow;
      const canvas = page.document.getElementById('game');
      page.focus();
      canvas?.focus();
      return page;
    } catch {
      return undefined;
    }
  }

  /** Called when the game's page has loaded, or the engine's own page about its failure. */
  function enter(): void {
    const page = giveKeys();
    if (!page) {
      frame.after(failed);
      closeButton.focus();
      return;
    }
    page.addEventListener('mousemove', showCorner);
    // Only now, so that a game that listens in this phase itself comes first and can keep the key.
    page.addEventListener(
      'keydown',
      (event) => {
        if (!isBack(event, page)) return;
        event.preventDefault();
        event.stopImmediatePropagation();
        leave();
      },
      true,
    );
  }

  /** Under the azan the game takes its page for hidden, and pauses as when the window is minimised. */
  function setHidden({ type }: Event): void {
    const page = frame.contentDocument;
    if (!page) return;
    Object.defineProperty(page, 'hidden', { value: type === 'azan-start', configurable: true });
    page.dispatchEvent(new Event('visibilitychange'));
  }
  const azan = ['azan-start', 'azan-end'];
  for (const type of azan) addEventListener(type, setHidden);

  const closeButton = h(
    'button.game-close',
    { type: 'button', tabIndex: -1, on: { click: leave } },
    '✕  Games',
  );
  document.body.append(frame, closeButton);
  clearCorner(frame, true);
  const removeLayer = push(frame, (key) => {
    if (key === 'back' || (key === 'ok' && failed.isConnected)) leave();
    // Something else had the keys, a notice for instance. The game takes the next one.
    else giveKeys();
    return true;
  });
  return {
    frame,
    close() {
      for (const type of azan) removeEventListener(type, setHidden);
      removeLayer();
      clearCorner(frame, false);
      for (const element of [frame, failed, closeButton]) element.remove();
    },
  };
}

export function openGames(onClose?: () => void): () => void {
  let open: OpenGame | undefined;
  let lastId = GAMES[0]?.id;

  const section = openSection({
    title: '🎮 Games',
    cls: 'games',
    onClose() {
      open?.close();
      open = undefined;
      removeEventListener('message', hear);
      onClose?.();
    },
  });
  section.sub.textContent = 'Play with the arrows and Enter, or the mouse. Esc goes back.';
  const grid = h('div.game-cards');
  const note =
    'The other 24 games (Ludo, Chess, Cricket and more) are on the Parlune Dudav app for TV, and are coming to PC soon.';
  section.body.append(grid, h('p.quiet', note));

  function card(game: Game): HTMLButtonElement {
    const record = recordOf(game.id);
    const cover = h('span.poster-picture', h('span.new', 'NEW'), h('span.game-icon', game.icon));
    const words = h('span.poster-name', game.name, h('span.quiet', record > 0 ? game.label(record) : 'New'));
    const made = focusButton('poster.game-card', () => start(game), h('span.poster-case', cover, words));
    made.dataset.id = game.id;
    return made;
  }

  function render(): void {
    const cards = GAMES.map(card);
    grid.replaceChildren(...cards);
    focus(cards.find((card) => card.dataset.id === lastId) ?? cards[0]);
  }

  function start(game: Game): void {
    lastId = game.id;
    open = play(game, closeGame);
  }

  function closeGame(): void {
    if (!open) return;
    open.close();
    open = undefined;
    render();
  }

  function hear({ data, source }: MessageEvent): void {
    if (!data?.ririrIrez || !open || source !== open.frame.contentWindow) return;
    if (data.ririrIrez === 'exit') closeGame();
    else if (data.ririrIrez === 'record') keepRecord(data.id, data.value);
  }
  addEventListener('message', hear);
  render();
  return section.close;
}
