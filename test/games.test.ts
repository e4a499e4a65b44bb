// The games kit on a page of its own, a 3D game, and the games screen that frames such pages.
import { cpSync, mkdirSync, mkdtempSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Frame, Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import { dayKey } from '../src/games/base/days.ts';
import type { Saw, Spikes } from '../src/games/skyhop/chunks.ts';
import { newClimb } from '../src/games/skyhop/rules.ts';
import { type Program, startProgram, until } from './program.ts';
import { openAlone } from './screen.ts';

/** Every number that chance gives the 3D game. */
const CHANCE = 0.7;

/** A game that writes down what it hears. It takes the place of a listed one. */
const PROBE = `
  globalThis.heard = [];
  globalThis.steps = [];
  globalThis.draws = [];
  globalThis.sizes = [];
  Kit.onResize((W, H) => sizes.push([W, H]));
  Kit.onKeys((key, repeat) => heard.push(repeat ? key + ' again' : key));
  Kit.onPointer({
    down: ({ x, y, touch }) => heard.push(['down', x, y, touch].join(' ')),
    up: ({ x, y }, cancelled) => heard.push(['up', x, y, cancelled ?? false].join(' ')),
  });
  Kit.onBack(() => globalThis.takesBack);
  Kit.run((dt, time) => steps.push([dt, time, sizes.length]), (c) => draws.push([c.getTransform().e, c.getTransform().f]));
  Kit.canvas.focus();
  addEventListener('load', () => Kit.canvas.focus());
  Kit.record('blockburst', Kit.store.get('blockburst.best', 0));
`;

let program: Program;
let page: Page;
/**
 * A copy of the built program for this run. The tests replace, rename and overwrite pages in it,
 * which would otherwise change the real build.
 */
let dist: string;

// Everything is put in place before the program starts from the copy. The two pages changed here
// serve several tests further down, so they depend on each other's names.
beforeAll(async () => {
  // Packages are found from any folder below this one.
  mkdirSync('node_modules/.cache', { recursive: true });
  dist = mkdtempSync('node_modules/.cache/games-');
  cpSync('dist', dist, { recursive: true });
  const games = join(dist, 'ui/shared/games');
  // The probe stands where the listed game was, so the games screen opens it like any game. The
  // kit's script comes first because the probe uses Kit as soon as it runs. Without a margin,
  // canvas pixels and page pixels are the same.
  writeFileSync(
    join(games, 'blockburst.html'),
    '<!doctype html><title>Probe</title><body style="margin:0"><canvas id="game" tabindex="0"></canvas><script src="kit.js"></script><script src="probe.js"></script>',
  );
  writeFileSync(join(games, 'probe.js'), PROBE);
  // The 3D game stays playable under the new name, while the card for skyhop now leads to a page
  // that isn't there. The last tests of the games screen need that gap.
  renameSync(join(games, 'skyhop.html'), join(games, 'climb.html'));
  program = await startProgram({ dist });
  page = program.page;
});
afterAll(async () => {
  // The program goes first, as it works from the folder that is deleted next.
  await program.stop();
  rmSync(dist, { recursive: true, force: true });
});

/** A value of the page's, worked out there. */
const ask = <Value>(where: Page | Frame, code: string) => where.evaluate(code) as Promise<Value>;

describe('the kit', () => {
  // Runs after the outer setup. Five frames show that the kit's loop is going, so the tests can
  // empty the probe's lists and wait for new entries.
  beforeAll(async () => {
    await page.goto(new URL('shared/games/blockburst.html', page.url()).href);
    await until(() => ask(page, 'steps.length > 5'), 'the first frames');
  });

  it('lays out before the first frame and steps no further than a twentieth of a second', async () => {
    // The third number of a step is how many layouts there had been by then, so more than 0 at the
    // first step means that a layout came before it.
    expect(await ask(page, 'steps[0][2]')).toBeGreaterThan(0);
    await until(() => ask(page, 'String(sizes.at(-1)) === innerWidth + "," + innerHeight'), 'the layout');
    // Emptying the list and blocking the page for 300 ms happen in one go, so no frame gets in
    // between. The next frame then comes about 0.3 s late.
    await ask(page, 'steps.length = 0; for (const end = performance.now() + 300; performance.now() < end;);');
    const steps = await until(async () => {
      const steps = await ask<[number, number][]>(page, 'steps');
      return steps.length > 5 ? steps : null;
    }, 'the frames after a stop');
    // The late frame is cut to exactly 0.05 s. If it were passed on whole, the largest step would
    // be around 0.3.
    expect(Math.max(...steps.map(([dt]) => dt))).toBe(0.05);
    expect(Math.min(...steps.map(([dt]) => dt))).toBeGreaterThanOrEqual(0);
    const [first, last] = [steps[0], steps.at(-1)].map((step) => step?.[1] ?? 0) as [number, number];
    // The game's time is the sum of the steps it was given, not of the real time. The first step
    // is left out of the sum because its time already includes it: steps of 0.05 and 0.016 lie
    // 0.016 apart.
    expect(last - first).toBeCloseTo(steps.slice(1).reduce((sum, [dt]) => sum + dt, 0));
  });

  it('names keys, tells repeats, keeps Back for itself and leaves other keys alone', async () => {
    // The probe now claims Back for itself, so the missing Escape and Backspace in what it heard
    // show that the kit does not hand them on as keys.
    await ask(page, 'heard.length = 0; globalThis.takesBack = true');
    await page.keyboard.down('ArrowRight');
    await page.keyboard.down('ArrowRight');
    await page.keyboard.up('ArrowRight');
    await program.press('d', 'Control+m', ' ', 'x', 'Escape', 'Backspace');
    // A remote's middle key has a number only.
    const press = (init: string) =>
      `dispatchEvent(new KeyboardEvent('keydown', { cancelable: true, ${init} }))`;
    // dispatchEvent gives false when a listener has prevented the default. So false means the kit
    // took the key, and true means it left it to the browser.
    expect(await ask(page, press("key: 'Unidentified', keyCode: 23"))).toBe(false);
    expect(await ask(page, press("key: 'x', keyCode: 88"))).toBe(true);
    // In order: the arrow, its repeat, then d as right, m as mute even with Control held, the
    // space bar as ok, and key code 23 as ok. The x appears nowhere.
    expect(await ask(page, 'heard')).toEqual(['right', 'right again', 'right', 'mute', 'ok', 'ok']);
  });

  it('hears the pointer in page pixels and gets the keys back with a press', async () => {
    await ask(page, 'heard.length = 0; document.activeElement.blur()');
    await page.mouse.move(300, 200);
    await page.mouse.down({ button: 'right' });
    await page.mouse.up({ button: 'right' });
    // A cancelled pointer reaches the probe as an up with true as its last word, so a game can
    // tell a broken-off press from a real release. The last word of a down tells whether it was a
    // touch.
    await ask(
      page,
      "Kit.canvas.dispatchEvent(new PointerEvent('pointercancel', { clientX: 5, clientY: 6 }))",
    );
    expect(await ask(page, 'heard')).toEqual(['down 300 200 false', 'up 300 200 false', 'up 5 6 true']);
    // The focus was taken away before the press. Without its return to the canvas, the next keys
    // would go past the game.
    expect(await ask(page, 'document.activeElement.id')).toBe('game');
  });

  it('shakes the picture for as long as the longest shake, ever less', async () => {
    // The strong shake is the short one and the weak one the long one, so the test sees how the
    // two are joined. The probe's draws hold how far the picture was moved in each frame.
    await ask(page, 'draws.length = 0; Kit.shake(40, 0.1); Kit.shake(4, 0.4)');
    // Ten draws at least, the last five without any shift. Looking at just the last one could take
    // a chance pass through zero for the end.
    const still = 'draws.length > 9 && draws.slice(-5).every(([x, y]) => !x && !y)';
    await until(() => ask(page, still), 'the end of the shake');
    const reach = await ask<number>(page, 'Math.max(...draws.flat().map(Math.abs))');
    expect(reach).toBeGreaterThan(2);
    // The limit comes to 24 pixels, well under the 40 of the strong shake, while more than 2 shows
    // that the picture did move.
    expect(reach).toBeLessThanOrEqual(1.5 * 40 * 0.4);
  });

  it('turns the months of the calendar, up to the present one', async () => {
    const year = new Date().getFullYear();
    // The calendar is worked inside the page by its own methods. Its press helper looks an item up
    // by id, presses just inside its corner and gives back year, month and highlighted item.
    // Months count from 0, as in Date, and day 0 of a month is the last day of the one before.
    const answer = await ask(
      page,
      `(() => {
        const played = [];
        const calendar = Kit.daily.calendar({
          book: Kit.daily.book('probe'),
          onPlay: (day) => played.push(day),
          onClose: () => played.push('closed'),
        });
        const press = (id) => {
          const item = calendar.items.find((item) => item.id === id);
          calendar.down({ x: item.x + 1, y: item.y + 1 });
          return [calendar.y, calendar.m, calendar.items[calendar.focus].id];
        };
        calendar.open('${year}-01-10');
        calendar.key('ok');
        const back = press('previous');
        calendar.down(calendar.items.find(({ number }) => number === 24));
        // One month before the present one, the arrow leads to it and is then gone.
        const now = new Date();
        calendar.open(Kit.daily.dayKey(new Date(now.getFullYear(), now.getMonth(), 0)));
        calendar.key('up');
        const present = press('next');
        press('next');
        press('back');
        return { back, present, played };
      })()`,
    );
    const today = dayKey(new Date());
    // One month back from January must change the year as well, to month 11 of the year before. Ok
    // right after opening plays today, although the calendar was opened on another day. After the
    // step to the present month the highlight stands on today.
    expect(answer).toEqual({
      back: [year - 1, 11, 'previous'],
      present: [year, new Date().getMonth(), 'today'],
      played: [today, `${year - 1}-12-24`, 'closed'],
    });
  });

  it('mutes all games at once, and makes no sound output while muted', async () => {
    await ask(page, 'if (!Kit.muted) Kit.toggleMute()');
    // The reload shows that the choice is kept in storage and read again at the start, not just
    // held by the page that made it.
    await page.reload();
    expect(await ask(page, '[Kit.muted, localStorage["games.muted"]]')).toEqual([true, '1']);
    await ask(page, 'globalThis.AudioContext = class { constructor() { globalThis.made = true; throw 1; } }');
    await program.press('ArrowUp');
    expect(await ask(page, '[Kit.sfx.win(), globalThis.made]')).toEqual([undefined, undefined]);
    // The parts of the list are worked out from left to right, so the last one is read after the
    // sound was asked for. A failing audio output must not reach the game: the call gives
    // undefined instead of throwing.
    expect(await ask(page, '[Kit.toggleMute(), Kit.sfx.win(), globalThis.made]')).toEqual([
      false,
      undefined,
      true,
    ]);
  });

  it('stops for good when a game fails', async () => {
    await page.reload();
    // The next step of the probe throws within the kit's own loop. The draws are emptied in the
    // same call, so older ones don't count.
    await ask(page, 'steps.push = () => { throw new Error("on purpose"); }; draws.length = 0');
    await ask(
      page,
      '(async () => { for (let n = 0; n < 5; n += 1) await new Promise(requestAnimationFrame); })()',
    );
    // One draw may still belong to the frame that failed. A loop that went on would have added
    // about five.
    expect(await ask(page, 'draws.length')).toBeLessThanOrEqual(1);
  });

  it('draws on after its frame had no size', async () => {
    await ask(page, `document.body.innerHTML = '<iframe src="colorpour.html"></iframe>'`);
    const frame = await until(() => page.frames()[1], 'the frame');
    // While the frame loads, a question to it can fail. That counts as not yet, and the wait asks
    // again.
    await until(() => ask(frame, 'globalThis.__cp !== undefined').catch(() => 0), 'the game');
    for (const key of ['ArrowRight', 'Enter']) {
      await ask(frame, `dispatchEvent(new KeyboardEvent('keydown', { key: '${key}' }))`);
    }
    expect(await ask(frame, '__cp.screen')).toBe('map');
    // First no width, then 300 pixels, with two frames after each so that the game draws at both
    // sizes.
    for (const width of ['0', '300px']) {
      await ask(page, `document.querySelector('iframe').style.width = '${width}'`);
      await ask(frame, `new Promise((seen) => requestAnimationFrame(() => requestAnimationFrame(seen)))`);
    }
    // The promise is kept by the next drawing, with the first number of its transform. If the loop
    // had stopped at the empty size, it would stay open until the test runs out of time; a scale
    // spoilt by the zero would differ from 1.
    expect(await ask(frame, 'new Promise((drawn) => { Kit.ctx.setTransform = drawn; })')).toBe(1);
  });
});

describe('a 3D game', () => {
  const state = () => ask(page, '__game.state');
  const lit = () => ask(page, 'document.activeElement.textContent');
  const isLit = (label: string) => until(async () => (await lit()) === label, `the highlight on ${label}`);

  beforeAll(async () => {
    await page.goto(new URL('/shared/games/climb.html', page.url()).href);
    // Storage belongs to the page's address, so the page has to be open before its record can be
    // written, and a reload makes the game start with it. Math.random is replaced after that, as
    // the reload would undo it.
    await ask(page, `localStorage['parlune3d.skyhop'] = '{"best":3,"gems":61}'`);
    await page.reload();
    await ask(page, `Math.random = () => ${CHANCE}`);
    await isLit('PLAY');
  });

  it('is worked with the remote from its title to its shop and back', async () => {
    await program.press('ArrowUp');
    expect(await lit()).toBe('DEZ SHOP');
    await program.press('Enter');
    await until(async () => String(await lit()).startsWith('Lime'), 'the highlight in the shop');
    await program.press('ArrowRight', 'Enter');
    // The second item costs 60, which takes the 61 gems down to 1. That is also why the last item
    // can't be bought a moment later.
    expect(await ask(page, 'JSON.parse(localStorage["parlune3d.skyhop"])')).toMatchObject({
      gems: 1,
      skin: 'sky',
    });
    // The crown costs too much, but the highlight goes on from where the mouse has taken it.
    await page.locator('#items button').last().click();
    await program.press('ArrowRight');
    expect([await lit(), await state()]).toEqual(['BACK', 'title']);
    await program.press('Enter');
    await isLit('PLAY');
  });

  it('plays with one key, which counts once however long it is held', async () => {
    await page.keyboard.down('Enter');
    // A second down without an up is what a held key sends. The climb has begun, yet the mode is
    // still ground, so the repeat did not count as a jump.
    await page.keyboard.down('Enter');
    expect([await state(), await ask(page, '__game.mode')]).toEqual(['play', 'ground']);
    await page.keyboard.up('Enter');
    // Keeps the run from ending while the test waits for the other wall. The next test switches it
    // off again.
    await ask(page, '__game.god = true');
    await program.press('Enter');
    await until(async () => (await ask(page, '__game.mode')) === 'wall', 'the other wall');
    await program.press('Escape');
    expect(await state()).toBe('paused');
    await isLit('RESUME');
    await program.press('Enter');
    expect(await state()).toBe('play');
  });

  it('ends, goes on once where it ended, and keeps the record', async () => {
    // Chance stands still on the page, so this is its shaft.
    const { objects } = newClimb(1 + Math.floor(2147483646 * CHANCE), false, 200);
    const saw = objects.find((piece) => piece.t === 'saw' && Math.abs(piece.x + 2.85) < 1) as Saw;
    // More than 40 up, so that the final height is certain to beat the stored record of 3 and the
    // check for more than 40 holds.
    const spikes = objects.find((piece) => piece.t === 'spikes' && piece.side < 0 && piece.y0 > 40) as Spikes;
    await ask(page, `__game.god = false; __game.start(); __game.warp(${saw.y})`);
    // A press that comes with the end was meant for the game.
    await ask(
      page,
      `new Promise((shown) => {
        const look = () => document.querySelector('#over.hide') ? requestAnimationFrame(look) : shown();
        look();
      }).then(() => dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' })))`,
    );
    await isLit('CONTINUE (FREE)');
    expect(await page.locator('#overHead').innerText()).toBe('SAWED!');
    await program.press('Enter');
    expect([await state(), await ask(page, '__game.mode')]).toEqual(['play', 'wall']);
    // As soon as nothing protects Dez any more.
    await ask(page, `__game.warp(${spikes.y1})`);
    // The free continue is gone after its one use, so the second end offers a new game instead.
    await isLit('PLAY AGAIN');
    expect(await page.locator('#overHead').innerText()).toBe('NEW BEST!');
    const height = await ask<number>(page, '__game.score');
    expect(height).toBeGreaterThan(40);
    expect(await ask(page, 'JSON.parse(localStorage["parlune3d.skyhop"]).best')).toBe(height);
  });

  it('leads with the remote from its end to the title', { timeout: 120_000 }, async () => {
    // A busy machine without a graphics card draws few large pictures in a second, and the game waits for each.
    await page.setViewportSize({ width: 480, height: 270 });
    await page.goto(new URL('/shared/games/neonrush.html', page.url()).href);
    await isLit('PLAY');
    await program.press('Enter');
    // Nobody steers.
    await until(async () => (await lit()) === 'PLAY AGAIN', 'the end', 90_000);
    // Presses once per look, since the number of buttons between the two is not fixed here. A look
    // that finds the menu ends the loop before another press can lead past it.
    await until(async () => {
      await program.press('ArrowDown');
      return (await lit()) === 'MENU';
    }, 'the way down');
    await program.press('Enter');
    await isLit('PLAY');
    expect(await state()).toBe('title');
    // The page is shared, and the later tests point at places such as 500 pixels down, which lie
    // outside the small window.
    await page.setViewportSize({ width: 1920, height: 1080 });
  });

  it('has its own buttons on the title within reach of the arrows', async () => {
    await page.goto(new URL('/shared/games/crystalblast.html', page.url()).href);
    await isLit('PLAY');
    await program.press('ArrowDown');
    expect(await lit()).toContain('ADVENTURE');
    // Nor does a press beside them take it away.
    await page.mouse.click(20, 600);
    expect(await lit()).toContain('ADVENTURE');
    // Nor what had the keys for a while.
    await ask(page, "document.activeElement.blur(); dispatchEvent(new Event('focus'))");
    expect(await lit()).toContain('ADVENTURE');
  });

  it('starts with the first press on a title that stood before its scene', async () => {
    await page.reload();
    // Nothing is waited for after the reload, so the keys may come before the scene is there. The
    // first Enter starts the game, and the presses after it must leave it running.
    await program.press('ArrowDown', 'ArrowUp', 'Enter', 'ArrowUp', 'Enter');
    const screens = 'document.querySelectorAll(".screen:not(.hide)").length';
    // The state is read after the page's own opening is done, and no screen may be left over the
    // game by then.
    expect(await ask(page, `opened.then(() => [__game.state, ${screens}])`)).toEqual(['play', 0]);
  });
});

describe('what touch screens and calendars of 3D games stand on', () => {
  // Nine days in rows of three, with day 4 in the middle disabled and PLAY under the middle
  // column. The stick gets 0.6 of the page's width, and the button lies inside that part, so the
  // two compete for the same press.
  beforeAll(() =>
    openAlone(
      program,
      `import { attachStick, calendarFocus, makeInput, touchButton } from '../games/three/input.ts';
       const [input, heard] = [makeInput(), []];
       attachStick(input, { area: 0.6 });
       const style = { position: 'fixed', left: '100px', top: '100px', width: '80px', height: '80px' };
       touchButton('JUMP', style, 'red', (down) => heard.push(down));
       const days = Array.from({ length: 9 }, (_, day) => '<button' + (day === 4 ? ' disabled' : '') + '>' + day + '</button>');
       document.body.insertAdjacentHTML(
         'beforeend',
         '<div id="daily" style="position:fixed;right:0;top:0;width:300px;display:grid;grid-template-columns:repeat(3,100px)">' +
           days.join('') + '<button id="calPlay" style="grid-column:2">PLAY</button></div>',
       );
       const sound = { beep: () => heard.push('beep') };
       Object.assign(globalThis, { input, heard, go: (key) => calendarFocus(key, sound) });`,
    ),
  );

  it('steers with a stick under the thumb, beside a button', async () => {
    const { width } = await ask<{ width: number }>(page, '({ width: innerWidth })');
    const { mouse } = page;
    const stick = () => ask(page, 'input.stick');
    // At 0.7 of the width the press is outside the stick's part, so it starts nothing.
    await mouse.move(0.7 * width, 500);
    await mouse.down();
    expect(await stick()).toEqual({ x: 0, y: 0, active: false });
    await mouse.up();
    await mouse.move(400, 500);
    await mouse.down();
    await mouse.move(300, 500);
    // The stick's middle is where the press began, at 400, and its full reach is 50 pixels. A
    // hundred to the left would be -2 and is held at -1.
    expect(await stick()).toEqual({ x: -1, y: 0, active: true });
    await mouse.move(415, 520);
    // Measured from the same start, 15 and 20 pixels of 50 give 0.3 and 0.4.
    expect(await stick()).toEqual({ x: 0.3, y: 0.4, active: true });
    await mouse.up();
    await mouse.move(140, 140);
    await mouse.down();
    expect(await stick()).toEqual({ x: 0, y: 0, active: false });
    // Let go far outside the button, which must hear the release all the same, or it would stay
    // pressed. Emptying the list lets the next test count from zero.
    await mouse.move(400, 400);
    await mouse.up();
    expect(await ask(page, 'heard.splice(0)')).toEqual([true, false]);
  });

  it("moves a calendar's highlight past days that can't be played", async () => {
    const path: unknown[] = [];
    for (const key of ['left', 'up', 'up', 'left', 'right', 'up', 'down']) {
      path.push(await ask(page, `go('${key}'); document.activeElement.textContent`));
    }
    // Up from 7 would meet the disabled 4 and goes on to 1, and down from 1 skips it the same way.
    // Up from 1 finds nothing above and stays. Seven keys make five beeps, so not each key sounds.
    expect(path).toEqual(['PLAY', '7', '1', '0', '1', '1', '7']);
    expect(await ask(page, 'heard.length')).toBe(5);
  });
});

describe('the games screen', () => {
  // Undefined as long as no frame shows that page, so the same question serves to wait for the
  // game and for its end.
  const game = () => page.frames().find((frame) => frame.url().endsWith('blockburst.html'));
  const cards = () => page.locator('.game-card').allInnerTexts();
  const lit = () => ask(page, 'document.activeElement.dataset.id');

  // Opens whichever card is lit, so blockburst must be lit when it is called. The tests before it
  // leave the highlight there.
  async function play(): Promise<Frame> {
    await page.keyboard.press('Enter');
    const frame = await until(game, 'the game');
    // The screen listens to the page's keys from the moment that all of it has loaded.
    const isThere =
      'globalThis.steps?.length > 0 && document.hasFocus() && document.readyState === "complete"';
    await until(() => ask(frame, isThere).catch(() => 0), 'its keys');
    return frame;
  }

  beforeAll(async () => {
    // The storage is filled before the screen opens and reads it. One record is no JSON at all and
    // one is JSON of the wrong kind. The functions put on the page let later tests start an azan
    // or a box at will.
    await openAlone(
      program,
      `import { dialog } from './frame/dom.ts';
       import { install, sincePress } from './frame/nav.ts';
       import { openGames } from './games/games.ts';
       import { openAzan } from './prayer/screen.ts';
       localStorage.clear();
       localStorage['parlune3d.skyhop'] = '{"best":57}';
       localStorage['parlune3d.blockburst'] = 'damaged';
       localStorage['tlv.game.colorpour'] = '"damaged"';
       install();
       globalThis.azan = () => openAzan({ language: 'en' }, undefined, { pause() {} });
       globalThis.sincePress = sincePress;
       globalThis.box = () => void dialog({ buttons: [{ label: 'Yes' }] });
       openGames(() => { globalThis.hasClosed = true; });`,
    );
  });

  // Just the last two lines of a card are compared, its name and its record. Both damaged records
  // count as none, while the 3D game's record comes from the place where that game keeps it.
  it('shows each game with its record, whoever keeps it', async () => {
    const all = (await cards()).map((text) => text.split('\n').filter(Boolean).slice(-2));
    expect(all).toEqual([
      ['Zavid Irazi', 'New'],
      ['Dirur Ezaz', 'New'],
      ['Dev Eze 3D', 'Best: 57 m'],
    ]);
    expect(await lit()).toBe('blockburst');
  });

  it('keeps a better record that the game reports, and no other', async () => {
    const frame = await play();
    // Of these reports just 1200 may count. Infinity would beat any record for good, gemswap is
    // not the game that is open, and the rest are strings.
    const report =
      'Kit.record("blockburst", 1200); Kit.record("blockburst", Infinity); Kit.record("gemswap", 5000)';
    await ask(frame, `${report}; Kit.record("blockburst", "950"); Kit.record("blockburst", "abc")`);
    // This message comes from the page itself and not from the game's frame, so its 9999 must not
    // become the record.
    await ask(page, 'postMessage({ ririrIrez: "record", id: "blockburst", value: 9999 }, "*")');
    await ask(frame, 'Kit.exit()');
    await until(async () => !game(), 'the end of the game');
    expect((await cards())[0]).toContain('Best: 1200');
    expect([await lit(), await ask(page, 'localStorage["tlv.game.gemswap"]')]).toEqual([
      'blockburst',
      undefined,
    ]);
  });

  // Backspace closes even a game that claims Back, and so does Escape while a 3D game is on its
  // title. In the last row the game declines Back, and the kit closes it.
  it.each([
    ['Backspace, before the game hears it', 'Backspace', 'takesBack = true'],
    ["Escape on a 3D game's title", 'Escape', 'takesBack = true; globalThis.__game = { state: "title" }'],
    ['Escape that the game leaves to the kit', 'Escape', 'takesBack = false'],
  ])('closes the game with %s', async (_, key, prepare) => {
    const frame = await play();
    await ask(frame, `globalThis.${prepare}`);
    await page.keyboard.press(key);
    await until(async () => !game(), 'the end of the game');
    expect(await lit()).toBe('blockburst');
  });

  it('leaves Escape to a game that takes it, and its button closes any game', async () => {
    const frame = await play();
    // The state is play, not title, which is what keeps Escape with the game this time.
    await ask(frame, 'globalThis.takesBack = true; globalThis.__game = { state: "play" }');
    await page.keyboard.press('Escape');
    // A notice took the keys from the game; the next press gives them back.
    await ask(page, 'document.activeElement.blur()');
    await program.press('ArrowUp', 'ArrowDown');
    // Two presses, but one key heard: the first goes into giving the keys back and does not act in
    // the game.
    expect(await ask(frame, 'heard')).toEqual(['down']);
    // Boxes that open by themselves wait for a pause.
    await ask(page, 'performance.now = () => 1e9');
    await program.press('ArrowUp');
    expect(await ask(page, 'sincePress()')).toBe(0);
    await ask(page, 'delete performance.now');
    // Held since it closed something else.
    await ask(frame, "dispatchEvent(new KeyboardEvent('keydown', { key: 'Backspace', repeat: true }))");
    await page.getByRole('button', { name: '✕ Games' }).click();
    await until(async () => !game(), 'the end of the game');
  });

  it('holds the game while the azan sounds or a box is open', async () => {
    const frame = await play();
    // Notes what the game would learn from the browser. The screen holds a game by making its
    // document seem hidden, so the list ends as true and then false.
    await ask(frame, 'document.onvisibilitychange = () => heard.push(document.hidden)');
    // The browser's own frames go on while the game is held, so two of them pass either way. Just
    // the count of the kit's steps tells whether the game moved.
    const stepsOfTwoFrames = () =>
      ask(
        frame,
        'steps.length = 0; new Promise((seen) => requestAnimationFrame(() => requestAnimationFrame(seen))).then(() => steps.length)',
      );
    await ask(page, "dispatchEvent(new Event('azan-start'))");
    expect(await stepsOfTwoFrames()).toBe(0);
    await ask(page, "dispatchEvent(new Event('azan-end'))");
    expect(await stepsOfTwoFrames()).toBeGreaterThan(0);
    expect(await ask(frame, 'heard')).toEqual([true, false]);
    await ask(page, 'box()');
    expect(await stepsOfTwoFrames()).toBe(0);
    // The Escape belongs to the box. The steps that follow show that the game is still there and
    // goes on.
    await page.keyboard.press('Escape');
    expect(await stepsOfTwoFrames()).toBeGreaterThan(0);
    // A window that is minimised then is hidden, too.
    const minimise = "Object.defineProperty(Document.prototype, 'hidden', { value: true })";
    expect(await ask(frame, `${minimise}; document.hidden`)).toBe(true);
    await page.getByRole('button', { name: '✕ Games' }).click();
    await until(async () => !game(), 'the end of the game');
  });

  it('waits for the end of an azan that began while it loaded, and takes no keys from it', async () => {
    // The click and the azan go in one call, so the azan is there before the game's page can have
    // loaded.
    await ask(page, 'document.activeElement.click(); azan()');
    const frame = await until(game, 'the game');
    const isHeld = 'document.readyState === "complete" && document.hidden';
    await until(() => ask(frame, isHeld).catch(() => 0), 'its page');
    // As a game does that shows its pause.
    await ask(frame, 'Kit.canvas.focus()');
    await until(() => ask(page, 'document.activeElement.closest(".azan") !== null'), 'the keys');
    // Escape is repeated until the azan is gone, as one press may come too early to close it.
    await until(async () => {
      await program.press('Escape');
      return ask(page, 'document.querySelector(".azan") === null');
    }, 'the end of the azan');
    expect(await ask(frame, '[document.hidden, document.hasFocus()]')).toEqual([false, true]);
    await page.getByRole('button', { name: '✕ Games' }).click();
    await until(async () => !game(), 'the end of the game');
  });

  it("leaves the game's own highlight where it is, as it opens and once nothing lies over it", async () => {
    // A plain page in place of the second game, without the kit, which puts its highlight on Deal
    // by itself. The program serves the copy's files as they are now, so the change counts from
    // the next opening.
    writeFileSync(
      join(dist, 'ui/shared/games/colorpour.html'),
      '<!doctype html><button>Help</button><button>Deal</button><script>document.querySelector("button + button").focus()</script>',
    );
    await program.press('ArrowRight', 'Enter');
    // The first entry is the page itself. The helper for the probe can't be used, as it looks for
    // another address.
    const frame = await until(() => page.frames()[1], 'the game');
    const litInGame = (label: string) =>
      until(() => ask(frame, `document.activeElement?.textContent === '${label}'`).catch(() => 0), label);
    await until(() => ask(frame, 'document.readyState === "complete"').catch(() => 0), 'its page');
    await litInGame('Deal');
    await ask(frame, 'document.querySelector("button").focus()');
    await ask(page, 'azan()');
    await until(async () => {
      await program.press('Escape');
      return ask(page, 'document.querySelector(".azan") === null');
    }, 'the end of the azan');
    // The highlight was moved to Help before the azan, so a return to Deal would mean that the
    // page set it anew instead of leaving it.
    await litInGame('Help');
    // It is the player's turn while a box is open.
    await ask(page, 'box()');
    // The game moves its highlight while the box is open. The keys have to go back to the box, yet
    // the game's newer choice, Deal, is what counts once the box is closed.
    await ask(frame, 'document.querySelector("button + button").focus()');
    await until(() => ask(page, 'document.activeElement.textContent === "Yes"'), "the box's highlight");
    await page.keyboard.press('Escape');
    await litInGame('Deal');
    await page.keyboard.press('Backspace');
    await until(async () => page.frames().length === 1, 'the end of the game');
  });

  it('is left with Back when its page is missing', async () => {
    await program.press('ArrowRight', 'Enter');
    await page.locator('.game-failed').waitFor();
    // The arrow must not move the highlight among the cards behind the failed page. Back then
    // leads to the card that was opened.
    await program.press('ArrowLeft', 'Escape');
    await until(async () => page.frames().length === 1, 'the end of the game');
    expect(await lit()).toBe('skyhop');
  });

  // Has to stay last, as it closes the screen that the tests above share.
  it('closes with Back and takes everything with it', async () => {
    await page.keyboard.press('Escape');
    expect(
      await ask(page, '[globalThis.hasClosed, document.querySelector(".games, .game, .game-close")]'),
    ).toEqual([true, null]);
  });
});
