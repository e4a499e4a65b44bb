// What every screen stands on, in the real window with real keys: the highlight, OK, text fields, boxes.
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { type Program, startProgram, tellPage, until } from './program.ts';
import { openAlone } from './screen.ts';

let program: Program;

beforeAll(async () => {
  program = await startProgram();
});
afterAll(() => program.stop());

// Tests use the same names for their buttons and expect an empty heard, so the frame is opened
// anew for each of them.
beforeEach(() => openAlone(program, "import '../../test/frame.page.ts';"));

const lit = () => program.page.evaluate(() => document.activeElement?.id);
/**
 * Takes out what it gives back, so each call tells only what was heard since the one before.
 */
const heard = () => program.page.evaluate(() => screenFrame.heard.splice(0));
const put = (places: Readonly<Record<string, readonly [left: number, top: number]>>) =>
  program.page.evaluate((places) => {
    for (const [name, [left, top]] of Object.entries(places)) screenFrame.put(name, left, top);
  }, places);
/**
 * Goes through the frame's own focus rather than the element's, so the frame's rules apply: under
 * an open box, for example, the highlight stays in the box.
 */
const light = (id: string) =>
  program.page.evaluate((id) => screenFrame.focus(document.getElementById(id)), id);

/** Keeps a key down for a while, as a keyboard does: again and again. */
async function hold(key: string, times: number, pauseMs = 0): Promise<void> {
  // Without a release in between, each further press counts as a repeat. The key stays down at the
  // end, and the caller has to let it go.
  for (let time = 0; time < times; time += 1) {
    await program.page.keyboard.down(key);
    if (pauseMs) await program.page.waitForTimeout(pauseMs);
  }
}

it('moves the highlight to the nearest place that way, and stays at the edge', async () => {
  // With buttons of 80 by 40, middle covers 400 to 480 across and 300 to 340 down. So beside, from
  // 470, overlaps it by 10, and right is taken although it lies 30 lower. Downwards, below is 80
  // away but 70 to the side; farBelow, 180 away and straight down, wins. On the way up, hidden and
  // disabled are nearer than above and are passed over.
  await put({
    middle: [400, 300],
    // Not wholly to the right of it.
    beside: [470, 300],
    right: [600, 330],
    farRight: [900, 300],
    // Nearer along the way, but further to the side.
    below: [470, 420],
    farBelow: [400, 520],
    hidden: [400, 200],
    disabled: [400, 150],
    above: [400, 80],
  });
  await program.page.evaluate(() => {
    document.getElementById('hidden')?.classList.add('hidden');
    (document.getElementById('disabled') as HTMLButtonElement).disabled = true;
  });
  for (const [from, key, to] of [
    ['middle', 'ArrowRight', 'right'],
    ['middle', 'ArrowDown', 'farBelow'],
    ['middle', 'ArrowUp', 'above'],
    ['middle', 'ArrowLeft', 'middle'],
    ['farRight', 'ArrowRight', 'farRight'],
  ] as const) {
    await light(from);
    await program.press(key);
    expect(await lit(), `${from} ${key}`).toBe(to);
  }
  // From nowhere it begins at the first. Neither a click beside everything nor the Tab key puts it out.
  await program.page.evaluate(() => (document.activeElement as HTMLElement).blur());
  await program.press('ArrowDown');
  expect(await lit()).toBe('middle');
  await program.page.mouse.click(50, 600);
  // A button that the frame didn't make, which the engine's own Tab could reach. The highlight has
  // to stay on middle all the same.
  await program.page.evaluate(() => document.body.append(document.createElement('button')));
  await program.press('Tab');
  expect(await lit()).toBe('middle');
});

it('finds what stands beside a long list, and passes over a stretch of it that nobody can reach', async () => {
  // Rows are 40 apart, so this is level with row700, at 28000.
  await put({ aside: [100, 40 * 700] });
  await put(Object.fromEntries(Array.from({ length: 1500 }, (_, row) => [`row${row}`, [400, 40 * row]])));
  await program.page.evaluate(() => {
    // Hides rows 701 to 1399. From row700 the next one down that can be reached is row1400, almost
    // 28000 pixels further.
    for (let row = 701; row < 1400; row += 1) document.getElementById(`row${row}`)?.classList.add('hidden');
  });
  await light('row700');
  for (const [key, to] of [
    ['ArrowDown', 'row1400'],
    ['ArrowUp', 'row700'],
    ['ArrowUp', 'row699'],
    ['ArrowDown', 'row700'],
    ['ArrowLeft', 'aside'],
  ] as const) {
    await program.press(key);
    expect(await lit()).toBe(to);
  }
});

it('keeps the highlight in view while what lies above it grows', async () => {
  await put({ row: [400, 300] });
  await program.page.evaluate(() => {
    const row = document.getElementById('row')!;
    screenFrame.focus(row);
    // The move comes a frame after the highlight was set, so scrolling once at that moment isn't
    // enough: the row has to be followed.
    requestAnimationFrame(() => {
      row.style.top = '3000px';
    });
  });
  const place = () =>
    program.page.evaluate(() => document.getElementById('row')!.getBoundingClientRect().top);
  const isInView = async () => {
    // 300 is where the row stood before it moved, so that reading is too early, and 1080 or more
    // is below the view.
    const top = await place();
    return top !== 300 && top < 1080;
  };
  await until(isInView, 'the row that moved', 5000);
  // Not where somebody has scrolled away from it.
  await program.page.evaluate(() => {
    const row = document.getElementById('row')!;
    screenFrame.focus(row);
    // Scrolls each box around the row back to its start, as a viewer would who leaves the
    // highlight behind. The row must then stay at 3000, not be fetched again.
    for (let box = row.parentElement; box; box = box.parentElement) box.scrollTop = 0;
  });
  await program.page.waitForTimeout(300);
  expect(await place()).toBe(3000);
});

it('lights up at once, so that it can be seen while an arrow is held', async () => {
  await put({ one: [100, 100], two: [300, 100] });
  await light('one');
  // The first colour is read in the same step as the focus, before a transition could have moved
  // on. If the background faded in, that reading would still be the resting colour and differ from
  // the last.
  const colours = await program.page.evaluate(async () => {
    const two = document.getElementById('two')!;
    const colour = () => getComputedStyle(two).backgroundColor;
    const resting = colour();
    screenFrame.focus(two);
    const first = colour();
    await Promise.all(two.getAnimations().map(({ finished }) => finished));
    return { resting, first, last: colour() };
  });
  expect(colours.first).toBe(colours.last);
  expect(colours.first).not.toBe(colours.resting);
});

describe('OK', () => {
  beforeEach(async () => {
    await put({ one: [100, 100], two: [300, 100] });
    await light('one');
  });

  it('counts when it is let go, and as a long press when it was held', async () => {
    // A press and a hold begin alike, so nothing may be heard before the key is let go. Then the
    // layer is offered "ok" first, and as it returns false the button is pressed.
    await program.page.keyboard.down('Enter');
    expect(await heard()).toEqual([]);
    await program.page.keyboard.up('Enter');
    expect(await heard()).toEqual(['ok', 'press one']);

    // Nine presses 100 ms apart hold the key for about 900 ms. That gives a single "okhold", and
    // neither the release nor a second release without a press adds anything. Arrows differ: each
    // repeat counts.
    await hold('Enter', 9, 100);
    await program.page.keyboard.up('Enter');
    expect(await heard()).toEqual(['okhold']);
    await program.page.keyboard.up('Enter');
    expect(await heard()).toEqual([]);

    await hold('ArrowRight', 3);
    expect(await heard()).toEqual(['right', 'right', 'right']);
  });

  it('does not press what has opened under the finger', async () => {
    // The key goes down on button one and comes up with the box open. That release belongs to
    // neither; a whole new press is needed to agree.
    await program.page.keyboard.down('Enter');
    await program.page.evaluate(() => {
      screenFrame.dialog({ buttons: [{ label: 'I agree', action: () => screenFrame.heard.push('agreed') }] });
    });
    await program.page.keyboard.up('Enter');
    expect(await heard()).toEqual([]);
    await program.press('Enter');
    expect(await heard()).toEqual(['agreed']);
  });

  it('does not reach a box that nobody asked for before it can have been read', async () => {
    const { page } = program;
    await program.press('ArrowRight');
    await page.evaluate(async () => {
      const { heard, quiet, dialog, sincePress } = screenFrame;
      await quiet();
      // The arrow pressed before was the last key, so quiet must not have come back until at least
      // 3 seconds after it.
      heard.push(sincePress() < 3000 ? 'too early' : 'asked');
      dialog({ unasked: true, buttons: [{ label: 'I agree', action: () => heard.push('agreed') }] });
      const lit = document.activeElement as HTMLElement;
      const press = (key: string) => {
        for (const type of ['keydown', 'keyup'])
          lit.dispatchEvent(new KeyboardEvent(type, { key, bubbles: true }));
      };
      // Whoever writes on hasn't looked up.
      for (let letter = 0; letter < 6; letter += 1) {
        // Six letters 200 ms apart take 1200 ms, as long as the pause that later suffices. Since
        // the keys right after them still do nothing, it is the time without typing that counts,
        // not the age of the box.
        press('a');
        await new Promise((done) => setTimeout(done, 200));
      }
      for (const key of ['a', 'Enter', 'Escape']) press(key);
      lit.click();
    });
    expect(await heard()).toEqual(['right', 'asked']);
    // Now nothing has been typed for 1200 ms. Had the space agreed, the box would be gone and
    // Enter would be heard as "ok" by the screen below.
    await page.waitForTimeout(1200);
    // A space is a part of what is written.
    await program.press('Space', 'Enter');
    expect(await heard()).toEqual(['agreed']);
  });

  it.each(['input', 'div.typed-page'])('waits with questions while the keyboard is in %s', async (place) => {
    const asked = await program.page.evaluate(async (place) => {
      const { focus, h, heard, quiet, screen } = screenFrame;
      // The real timer and clock are kept before both are replaced; pass needs the real one to
      // wait in true milliseconds.
      const [wait, now] = [setTimeout, performance.now.bind(performance)];
      const pass = (ms: number) => new Promise((done) => wait(done, ms));
      // A minute lasts two seconds.
      performance.now = () => now() * 30;
      globalThis.setTimeout = ((go: () => void, ms = 0) => wait(go, ms / 30)) as never;
      const typed = h(place, { focus: true });
      screen.append(typed);
      focus(typed);
      void quiet().then(() => heard.push('asked'));
      // One real second is 30 seconds to the page. With the keyboard in the field that passes
      // without a question; once the highlight is on a button, another 30 are enough for it.
      await pass(1000);
      const early = heard.splice(0);
      focus(document.getElementById('one'));
      await pass(1000);
      return [early, heard];
    }, place);
    expect(asked).toEqual([[], ['asked']]);
  });

  // The numbers are top, height, how far the list is scrolled, and how far the box around it is.
  // The list shows 200 pixels. A button from 40 to 80 in a list scrolled by 60 is half seen and
  // counts; scrolled by 200 it is gone. In the last case the list itself has left the outer box,
  // which is 300 high and scrolled by 400.
  it.each([
    ['in view', [40, 40], true],
    ['half out of view', [40, 40, 60], true],
    ['longer than the view', [40, 900, 400], true],
    ['without a size', [40, 0], true],
    ['above the view', [40, 40, 200], false],
    ['below the view', [700, 40], false],
    ['gone with the box around it', [40, 40, 0, 400], false],
  ])('acts on a highlight that is seen, and first brings back any other: %s', async (_, places, isSeen) => {
    const presses = await program.page.evaluate(([top, height, scrolled = 0, around = 0]) => {
      const { dispatch, focus, h, heard, screen } = screenFrame;
      const lit = document.getElementById('one')!;
      Object.assign(lit.style, { top: `${top}px`, height: `${height}px` });
      const scroller = (size: number, inside: Element) => {
        // "relative" makes the button's top count from this box, and the 1500 pixels of filling
        // give it something to scroll.
        const style = { position: 'relative', height: `${size}px`, overflow: 'auto' };
        return h('div', { style }, inside, h('div', { style: { height: '1500px' } }));
      };
      const list = scroller(200, lit);
      const box = scroller(300, list);
      screen.append(box);
      return (['ok', 'okhold'] as const).map((key) => {
        // The highlight is set before scrolling, because setting it brings the button into view
        // and would undo the scrolling.
        focus(lit);
        list.scrollTop = scrolled;
        box.scrollTop = around;
        // Pressed twice: when the button is out of sight the first press only brings it back, and
        // the second one acts.
        return [1, 2].map(() => {
          dispatch(key);
          return heard.splice(0).join();
        });
      });
    }, places);
    const [ok, held] = ['ok,press one', 'okhold'];
    expect(presses).toEqual([
      [isSeen ? ok : '', ok],
      [isSeen ? held : '', held],
    ]);
  });

  it('and the space bar leave alone what another layer covers', async () => {
    // The space bar presses the button without the layer being offered "ok". With another layer on
    // top, neither key reaches the button, though nothing has moved the highlight.
    await program.press('Space');
    expect(await heard()).toEqual(['press one']);
    await program.page.evaluate(() => void screenFrame.push(document.createElement('div')));
    await program.press('Enter', 'Space');
    expect(await heard()).toEqual([]);
  });

  it('is held with a right click, which also highlights', async () => {
    await program.page.evaluate(() => {
      // Notes a right click whose default wasn't prevented, as the engine would then open its own
      // menu. It has to stay away over the empty place, too.
      const menu = ({ defaultPrevented }: Event) => defaultPrevented || screenFrame.heard.push('menu');
      addEventListener('contextmenu', menu);
    });
    await program.page.mouse.click(340, 120, { button: 'right' });
    expect([await lit(), await heard()]).toEqual(['two', ['okhold']]);
    await program.page.mouse.click(600, 600, { button: 'right' });
    expect([await lit(), await heard()]).toEqual(['two', []]);
  });
});

it('leaves typing to a text field, and the remote its keys', async () => {
  await put({ below: [100, 300] });
  await program.page.evaluate(() => {
    const field = screenFrame.h('input', { focus: true, id: 'field', type: 'text' });
    field.style.cssText = 'position: absolute; left: 100px; top: 100px; width: 300px';
    screenFrame.screen.append(field);
  });
  await light('field');
  // Traced: "f5x", Backspace leaves "f5", ArrowLeft goes between the two, and 7 makes "f75". The
  // layer hears none of these, though outside a field f, 5 and Backspace mean something to it, as
  // shown further down.
  await program.press('f', '5', 'x', 'Backspace', 'ArrowLeft', '7');
  expect(await heard()).toEqual([]);
  expect(await program.page.inputValue('#field')).toBe('f75');
  await program.press('Enter', 'PageUp', 'Escape', 'ArrowDown');
  expect(await heard()).toEqual(['ok', 'chup', 'back', 'down']);
  expect(await lit()).toBe('below');
  await program.press('f', '5', 'Backspace', 'Control+f');
  expect(await heard()).toEqual(['fullscreen', 'digit:5', 'back']);
  // From field to field as in every form, and nowhere else.
  await light('field');
  // The first Tab leaves the field as an arrow down would. The second starts from a button, where
  // Tab does nothing, so "down" is heard once.
  await program.press('Tab', 'Tab');
  expect([await lit(), await heard()]).toEqual(['below', ['down']]);
  await light('field');
  await program.press('Shift+Tab');
  expect(await heard()).toEqual(['up']);
});

it.each(['keyboard', 'phone'])('lets a field hear the Enter key itself: from the %s', async (place) => {
  await program.page.evaluate(() => {
    const { focus, h, heard, screen } = screenFrame;
    const hear = ({ type, key }: KeyboardEvent) => heard.push(`${type} ${key}`);
    const field = h('input', { focus: true, on: { keydown: hear, keyup: hear } });
    screen.append(field);
    focus(field);
  });
  if (place === 'keyboard') await program.press('Enter');
  else await program.page.evaluate(() => screenFrame.dispatch('ok'));
  // Sorted, because the order of "ok" and the two key events isn't what is tested. From the phone
  // no real key exists, so dispatch has to make both events for the field.
  expect((await heard()).sort()).toEqual(['keydown Enter', 'keyup Enter', 'ok']);
});

it('takes the keys that a web view hands over', async () => {
  await put({ one: [100, 100], two: [300, 100] });
  await light('one');
  // F6 means nothing to the frame. "constructor" is a name that plain objects inherit, so a
  // careless look into a table of keys would find something under it.
  for (const key of ['ArrowRight', '4', 'F6', 'constructor']) {
    await tellPage(program.page, 'web-key', { id: 1, key, repeat: false });
  }
  expect([await lit(), await heard()]).toEqual(['two', ['right', 'digit:4']]);
});

it('has the highlight where it was after every box, and never under one', async () => {
  await put({ one: [100, 100], two: [300, 100] });
  await light('two');
  const open = (title: string) =>
    program.page.evaluate((title) => {
      const say = (what: string) => () => void screenFrame.heard.push(what);
      screenFrame.dialog({
        title,
        buttons: [
          { label: 'Stay', keepOpen: true, action: say('stay') },
          { label: 'Go', action: say('go') },
        ],
        focusIndex: 1,
        onClose: say(`closed ${title}`),
      });
    }, title);
  const words = () => program.page.evaluate(() => document.activeElement?.textContent);

  await open('first');
  await open('second');
  // A screen that is drawn anew under a box doesn't get the highlight.
  await light('one');
  expect(await words()).toBe('Go');
  // "Stay" runs its action and leaves the box open, so Escape still has the second box to close.
  // The highlight then returns to "Go" in the first.
  await program.press('ArrowLeft', 'Enter', 'Escape');
  expect([await words(), await heard()]).toEqual(['Go', ['stay', 'closed second']]);
  // As when a text is marked to its end and beyond.
  await program.page.locator('.dialog h2').hover();
  // Pressed inside the box and let go outside it, which must not count as a click beside the box.
  // The whole click at the same place afterwards does close it.
  await program.page.mouse.down();
  await program.page.mouse.move(20, 20);
  await program.page.mouse.up();
  expect(await heard()).toEqual([]);
  await program.page.mouse.click(20, 20);
  expect([await lit(), await heard()]).toEqual(['two', ['closed first']]);

  await open('third');
  await open('fourth');
  // The button that had the highlight before the boxes is removed, and another is asked for while
  // they are open. That wish is kept until both have closed, the upper one first.
  await program.page.evaluate(() => {
    document.getElementById('two')?.remove();
    screenFrame.focus(document.getElementById('one'));
    screenFrame.closeDialogs();
  });
  expect([await lit(), await heard()]).toEqual(['one', ['closed fourth', 'closed third']]);
});

it('gives the keys to what lies on top, whatever opens under it', async () => {
  await program.page.evaluate(() => {
    const { h, HEIGHT, heard, push, screen } = screenFrame;
    const open = (name: string, root: Element, height?: number) => {
      // Each layer removes itself on its first key and reports the key as handled, so six presses
      // go down through the five layers and end at the screen. "pad" and "ad" lie within the
      // screen and open last, yet "box", whose root is outside it, comes before them.
      const hear = () => {
        remove();
        return heard.push(name) > 0;
      };
      const remove = push(root, hear, height);
    };
    const parts = [h('div'), h('div')] as const;
    screen.append(...parts);
    open('azan', h('div'), HEIGHT.azan);
    open('sign-in', h('div'), HEIGHT.signIn);
    open('box', h('div'));
    open('pad', parts[0]);
    open('ad', parts[1]);
  });
  await program.press(...Array.from({ length: 6 }, () => 'ArrowUp'));
  expect(await heard()).toEqual(['azan', 'sign-in', 'box', 'ad', 'pad', 'up']);
});

it('goes back from a section one step at a time', async () => {
  await put({ one: [100, 100] });
  await program.page.evaluate(() => {
    let steps = 1;
    const section = screenFrame.openSection({
      title: 'Radio',
      // True the first time, as 1 is above 0, and false from then on. The press on the back button
      // uses up this one step and the section stays; the next way back closes it.
      onBack: () => steps-- > 0,
      onKey: (key) => key === 'digit:1' && screenFrame.heard.push('one') > 0,
      onClose: () => void screenFrame.heard.push('closed'),
    });
    screenFrame.focus(section.backButton);
  });
  await program.press('1', 'ArrowDown', 'ArrowUp', 'Enter');
  expect(await program.page.isVisible('.section')).toBe(true);
  // The first of the three presses closes the section. The repeats must not go on to the screen
  // beneath, so the one "back" heard comes from the separate press afterwards.
  await hold('Escape', 3);
  await program.page.keyboard.up('Escape');
  await program.press('Escape');
  expect(await program.page.isVisible('.section')).toBe(false);
  expect(await heard()).toEqual(['one', 'closed', 'back']);
});

it("keeps the engine's own shortcuts away", async () => {
  const { page, browser } = program;
  const pages = () => browser.contexts().flatMap((context) => context.pages()).length;
  const before = pages();
  await page.evaluate(() => {
    // Added after the frame's own listeners, so it sees which keys they have already kept from the
    // engine. Just closing the window and copying may be left over.
    addEventListener('keydown', ({ key, defaultPrevented }) => {
      if (!defaultPrevented && key !== 'Control') screenFrame.heard.push(`engine: ${key}`);
    });
    const press = (shape: KeyboardEventInit) =>
      document.body.dispatchEvent(
        new KeyboardEvent('keydown', { ...shape, bubbles: true, cancelable: true }),
      );
    // To print, on an Urdu keyboard.
    press({ key: 'ح', keyCode: 80, ctrlKey: true });
    // To close the window, which it may.
    press({ key: 'F4', altKey: true });
  });
  await program.press('F1', 'F5', 'Control+n', 'Control+h', 'Control+p', 'Control+c');
  await until(async () => (await heard()).join() === 'engine: F4,engine: c', 'the keys');
  // A new window from Control+n would raise the count.
  expect(pages()).toBe(before);
});

it('keeps the second line of a long name, however large the letters', async () => {
  const cut = await program.page.evaluate(() => {
    const words = screenFrame.h('span', 'Northlight', screenFrame.h('br'), 'News');
    const name = screenFrame.h('bdi.two-lines', { dir: 'rtl' }, words);
    const box = screenFrame.h('div', { style: 'position: fixed; width: 900px; line-height: 1.12' }, name);
    screenFrame.screen.append(box);
    // Sizes from 14 to 33.99 pixels in steps of a hundredth, since rounding may cut a line at one
    // size and not at the next. The sizes that fail are collected, so that a failure names them.
    const sizes = Array.from({ length: 2000 }, (_, step) => 14 + step / 100);
    const found = sizes.filter((size) => {
      name.style.fontSize = `${size}px`;
      return name.scrollWidth > name.clientWidth;
    });
    box.remove();
    return found;
  });
  expect(cut).toEqual([]);
});
