// My Cameras: a wall of the viewer's camera accounts. Each opens on the camera maker's own live page.
import { button, focusButton, h, toast } from '../frame/dom.ts';
import { focus } from '../frame/nav.ts';
import { openSection } from '../frame/section.ts';
import { get, NOT_KEPT, set } from '../frame/store.ts';
import { openEditor } from './editor.ts';
import { type Camera, grid, load, MAX, newCamera, pages, perPage, save, viewsFor } from './entries.ts';
import { wyzeView } from './live.ts';

/**
 * Draws the wall of camera accounts and moves between it, the editor box and a live view. The
 * list, the view size, the page and the change mode are variables that the nested functions share,
 * and a change to them ends in render, which builds buttons and tiles anew. A tile leads to edit
 * or to openFull, depending on the change mode. Both report back through callbacks that update
 * this state and draw again while the section is open.
 */
const VIEW = 'cameras.view';

/** Returns what closes the section. */
export function openCameras({ onClose }: { onClose?(): void } = {}): () => void {
  let cams = load();
  /** How many the wall shows at once; 0 stands for all. */
  let view = get(VIEW, 0);
  let page = 0;
  /** A tile opens the editor. */
  let changing = false;
  /** The entry whose live page was opened last. */
  let last = 0;
  let closeLive: (() => void) | undefined;
  let isOpen = true;

  const count = h('span.camera-count');
  const section = openSection({
    title: '📷 My Cameras',
    cls: 'cameras',
    // Undoes one layer at a press: the live view first, then the change mode. False tells that
    // there was nothing here to undo.
    onBack() {
      if (closeLive) closeLive();
      else if (changing) {
        changing = false;
        render();
      } else return false;
      return true;
    },
    onClose() {
      // Has to come before closeLive: closing the live view runs its callback at once, which would
      // otherwise draw the wall again.
      isOpen = false;
      closeLive?.();
      onClose?.();
    },
  });
  section.title.append(count);

  // Worked out at each use, since the list grows and shrinks: a view of 4 gives 4 with six
  // cameras, but 3 with three.
  const per = () => perPage(view, cams.length);
  const add = () => edit(newCamera());

  /** Draws everything, with the highlight on a tile, or on what the caller says. */
  function render(position = last): void {
    const n = cams.length;
    const pageCount = pages(n, per());
    // Catches both the step past the last page and a page that a deletion has emptied.
    if (page >= pageCount) page = 0;
    count.textContent = `${n} of ${MAX}`;
    section.actions.replaceChildren(
      ...[
        n < MAX && button('＋ Add camera', add),
        n > 1 && button(`▦ View: ${per() >= n ? `all ${n}` : `${per()} at a time`}`, nextView, 'view'),
        pageCount > 1 && button(`⏭ Next cameras (${page + 1} of ${pageCount})`, nextPage),
        n > 0 && button(changing ? '✓ Done' : '✎ Change a camera', flipChanging, 'change'),
      ].filter((made) => made !== false),
    );
    section.actions.querySelector('.change')?.classList.toggle('on', changing);
    if (n) drawWall(position);
    else drawEmpty();
  }

  function drawEmpty(): void {
    const first = button('＋ Add camera', add);
    section.body.replaceChildren(
      h(
        'div.no-cameras',
        h('div.lens', '📷'),
        h('h2', 'Watch your own security cameras here, up to six at once.'),
        h(
          'p',
          'Wyze: press Add camera and type your Wyze email and password. Your cameras show one at a time on the whole screen; Down goes to the next one.',
        ),
        first,
      ),
    );
    focus(first);
  }

  function drawWall(position: number): void {
    // Laid out for a full page, so that two tiles left over from a view of 4 keep their size.
    const [columns, rows] = grid(per());
    const begin = page * per();
    const tiles = cams.slice(begin, begin + per()).map((camera, place) => tile(camera, begin + place));
    const style = { '--columns': columns, '--rows': rows };
    section.body.replaceChildren(h('div.camera-wall', { style }, tiles));
    // The position counts in the whole list. One on another page finds no tile here, and the first
    // gets the highlight.
    focus(tiles[position - begin] ?? tiles[0]);
  }

  const tile = (camera: Camera, position: number) =>
    focusButton(
      'picture.camera',
      () => (changing ? edit(camera) : openFull(position)),
      h('span.lens', '📷'),
      h('br'),
      h('span.camera-about', 'Press Enter to watch your Wyze cameras, one at a time'),
      h('span.camera-name', h('i'), h('bdi', camera.name || 'Camera')),
      changing && h('span.camera-mark', '✎ Change'),
    );

  // Called after render, which has replaced the buttons and put the highlight on a tile.
  const focusAction = (name: string) => focus(section.actions.querySelector(`.${name}`));

  function nextView(): void {
    const views = viewsFor(cams.length);
    // A kept view that no longer fits counts as "all": with three cameras the choices are 0, 1 and
    // 2, so 4 leads to 1, and 2 leads back to 0.
    view = views[(Math.max(0, views.indexOf(view)) + 1) % views.length] ?? 0;
    set(VIEW, view);
    page = 0;
    render();
    focusAction('view');
  }

  function nextPage(): void {
    page += 1;
    render();
  }

  function flipChanging(): void {
    changing = !changing;
    render();
    focusAction('change');
  }

  function edit(camera: Camera): void {
    const place = cams.findIndex(({ id }) => id === camera.id);
    const keep = (list: Camera[]) => {
      // The list on screen changes even if it can't be stored; the viewer is then told.
      cams = list;
      if (!save(cams)) toast(NOT_KEPT);
    };
    openEditor(camera, {
      isKnown: place >= 0,
      save(changed) {
        changing = false;
        keep(place < 0 ? [...cams, changed] : cams.with(place, changed));
        render(place < 0 ? undefined : place);
        if (place < 0) openFull(cams.length - 1);
      },
      remove() {
        keep(cams.toSpliced(place, 1));
        // With nothing left to change, Back leaves at once.
        changing &&= cams.length > 0;
        render();
      },
    });
  }

  function openFull(position: number): void {
    const camera = cams[position];
    if (!camera) return;
    last = position;
    closeLive = wyzeView(camera, () => {
      closeLive = undefined;
      if (!isOpen) return;
      // Goes to the page of the camera just watched: position 5 at 2 a page is page 2, counted
      // from 0.
      page = Math.floor(last / per());
      render();
    });
  }

  render();
  return section.close;
}
