// The games screen: a card for each listed game with its record, and the chosen game in a frame over the window.
import { focusButton, h } from '../frame/dom.ts';
import { focus } from '../frame/nav.ts';
import { openSection } from '../frame/section.ts';
import { get, set, storage } from '../frame/store.ts';
import { type OpenGame, openGame } from './frame.ts';

interface Game {
  id: string;
  name: string;
  icon: string;
  /**
   * Puts a record into words, as 7 into "Level 7 done". A card asks for them only above 0, and
   * says "New" otherwise.
   */
  label(record: number): string;
}

const GAMES: readonly Game[] = [
  { id: 'blockburst', name: 'Zavid Irazi', icon: '💥', label: (v) => `Best: ${v}` },
  { id: 'colorpour', name: 'Dirur Ezaz', icon: '🧪', label: (v) => `Level ${v} done` },
  { id: 'skyhop', name: 'Dev Eze 3D', icon: '🧗', label: (v) => `Best: ${v} m` },
];

/**
 * Whatever is no finite number counts as 0, so that the larger of two records can't come out as
 * NaN.
 */
const finite = (value: unknown): number => (typeof value === 'number' && Number.isFinite(value) ? value : 0);

/** What a 3D game keeps for itself. It sends no messages. */
function ownBest(id: string): number {
  try {
    // The key goes without the store's prefix, because the game's page writes it. With nothing
    // kept, 'null' parses to null and the answer is 0; broken text ends in the catch.
    return finite(JSON.parse(storage.getItem(`parlune3d.${id}`) ?? 'null')?.best);
  } catch {
    return 0;
  }
}

const recordOf = (id: string): number => Math.max(finite(get(`game.${id}`)), ownBest(id));

/** Keeps the record that a game's page reports, when the game is listed and has not done better before. */
function keepRecord(id: unknown, value: unknown): void {
  const game = GAMES.find((game) => game.id === id);
  // A number sent as text, such as "12", counts too; a missing one becomes NaN and is dropped.
  const record = Number(value);
  if (game && Number.isFinite(record) && record > recordOf(game.id)) set(`game.${game.id}`, record);
}

export function openGames(onClose?: () => void): () => void {
  let open: OpenGame | undefined;
  let lastId = GAMES[0]?.id;

  const section = openSection({
    title: '🎮 Games',
    cls: 'games',
    onClose() {
      // The screen can close while a game is open. closeGame won't do here: it would draw the
      // cards again and move the highlight to one.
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
    open = openGame(game, closeGame);
  }

  function closeGame(): void {
    // Going back and the page's own 'exit' message both end here, and the second of them finds
    // nothing open.
    if (!open) return;
    open.close();
    open = undefined;
    // Drawn anew, so that a record just made shows on its card.
    render();
  }

  function hear({ data, source }: MessageEvent): void {
    // Other windows can post messages too: only the frame of the open game is heard, so a late
    // message from a closed one is dropped.
    if (!data?.ririrIrez || !open || source !== open.frame.contentWindow) return;
    if (data.ririrIrez === 'exit') closeGame();
    else if (data.ririrIrez === 'record') keepRecord(data.id, data.value);
  }
  addEventListener('message', hear);
  render();
  return section.close;
}
