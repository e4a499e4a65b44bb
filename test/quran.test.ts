// The Quran section, read and heard with the remote in the running program.
import { afterAll, beforeAll, expect, it } from 'vitest';
import { place } from '../standin/world/place.ts';
import { recitations, translations } from '../standin/world/quran.ts';
import { until } from './program.ts';
import { startViewer, type Viewer } from './viewer.ts';

/**
 * Walks one running program through its Quran section with keys and clicks, and waits after each
 * step until the page shows the expected state. All tests share this viewer and run in order,
 * since each begins on the screen, with the highlight and stored data, that the one before left:
 * the second test's first Enter opens the book that the first test left lit. Page changes such as
 * the hurried timers and the moved clock last until the reload in the offline test, while what
 * stands in localStorage outlives it. A test run alone or moved would therefore start from the
 * wrong place.
 */
let viewer: Viewer;
beforeAll(async () => {
  viewer = await startViewer(['Hamesha | pk | Urdu | Music'], {
    services: [place, recitations, translations],
  });
  // Handlers set from here on land on globalThis under the name of their action, so that a later
  // test can call play() as the system would.
  await viewer.page.evaluate(() => {
    // What the system calls at a press.
    navigator.mediaSession.setActionHandler = (name, act) => Object.assign(globalThis, { [name]: act });
  });
});
// The viewer is still undefined if starting it failed; teardown then adds no second error.
afterAll(() => viewer?.stop());

/**
 * Looks the viewer up at each call, because it is assigned only once beforeAll has run.
 */
const press = (...keys: string[]) => viewer.press(...keys);
const open = () => viewer.page.locator('.btn.bar', { hasText: 'Quran' }).click();
const pick = (key: string) => viewer.page.locator(`[data-key="${key}"]`).click();

/** What has the highlight, what sounds, and where the ayah that sounds stands. */
const look = () =>
  viewer.page.evaluate(() => {
    // With nothing sounding there is no such element: ayah is then undefined and top 0.
    const sounding = document.querySelector<HTMLElement>('.ayah[aria-current=true]');
    return {
      lit: (document.activeElement as HTMLElement).dataset.key,
      ayah: sounding?.dataset.key,
      top: Math.round(sounding?.getBoundingClientRect().top ?? 0),
      button: document.querySelector<HTMLElement>('[data-key=play]')?.title,
    };
  });
/**
 * Only the names given are compared, and a name given as undefined counts: { ayah: undefined }
 * demands that no ayah sounds, while leaving ayah out allows any. top is the exception, as
 * undefined there means that the place does not matter.
 */
async function shows({ top, ...wanted }: Partial<Awaited<ReturnType<typeof look>>>): Promise<void> {
  const names = Object.keys(wanted) as (keyof typeof wanted)[];
  const isSo = async () => {
    // Looks afresh at each poll, so the wanted values must all be true in one and the same look.
    const found = await look();
    // Places are rounded on their way.
    const isInPlace = top === undefined || Math.abs(found.top - top) < 5;
    return isInPlace && names.every((name) => found[name] === wanted[name]);
  };
  await until(isSo, JSON.stringify({ top, ...wanted })).catch(async (error) => {
    // The error of until names only what was awaited; the state at the end is added to show how
    // far off the page was.
    throw new Error(`${error.message}: there is ${JSON.stringify(await look())}`);
  });
}

it('leads from the home screen to a surah and back, each time to where the viewer was', async () => {
  await open();
  await shows({ lit: 'kids' });
  await viewer.shows('.learner', 'Learner 1');
  // Space is Play/Pause here, and there is nothing to play: it never presses what is lit.
  await press('Space', 'ArrowRight', 'Enter');
  await shows({ lit: 'surah-1' });
  // Moves off surah-1, so that the return below can tell going back to the opened surah from
  // starting again at the top of the list.
  await press('ArrowDown', 'ArrowDown', 'ArrowRight', 'Enter');
  await viewer.shows('.quran-title', '6. Al-An’am');
  await press('Escape');
  await shows({ lit: 'surah-6' });
  await press('Escape');
  // The section opened with kids lit, so read proves that the way back was remembered.
  await shows({ lit: 'read' });
});

it('goes on reciting in the same place while all around it changes', async () => {
  await press('Enter');
  await pick('surah-2');
  await pick('ayah-4');
  await shows({ ayah: 'ayah-4', button: 'Pause' });
  await press('Space');
  await shows({ ayah: 'ayah-4', button: 'Play', lit: 'ayah-4' });
  await pick('options');
  // The page glides to the ayah that sounds.
  let top = 0;
  // Two looks 100 ms apart must agree: readings of 640, 512 and 512 end the wait at the third. The
  // top kept here is what the steps below compare with, so taking it during the glide would make
  // them fail.
  await until(async () => {
    const before = top;
    await viewer.page.waitForTimeout(100);
    ({ top } = await look());
    return top === before;
  }, 'the page to stand still');
  for (const key of ['spacing-2', 'tr-fr']) {
    await pick(key);
    await shows({ ayah: 'ayah-4', lit: key, top });
  }
  // A translation arrives after the screen was drawn.
  await viewer.shows('.ayah .translation[lang=fr]', '4. Ceux qui croient');
  // Checked again because the arriving translations make the text longer, which could push the
  // ayah away from its place.
  await shows({ ayah: 'ayah-4', lit: 'tr-fr', top });
  await pick('reciterId-arkani');
  // One press of a media key may come twice.
  await viewer.page.evaluate(() => {
    // Both signals arrive in one go. Were each taken as a toggle, the second would undo the first
    // and the button would read Play again.
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'MediaPlayPause', bubbles: true }));
    (globalThis as unknown as { play(): void }).play();
  });
  await shows({ ayah: 'ayah-4', button: 'Pause' });
  await shows({ ayah: 'ayah-5', button: 'Pause' });
  const isOther = () =>
    viewer.standIn.requests.some(({ path }) => path.endsWith('Arkani_Murattal_192kbps/002005.mp3'));
  await until(isOther, 'the other reciter');
  await pick('reciterId-dervan_muallim');
  await viewer.page.evaluate(() => dispatchEvent(new Event('azan-start')));
  await shows({ ayah: undefined, button: 'Play' });
});

/** Makes all recitations short, and whatever waits wait less, until the page is loaded anew. */
const hurry = () =>
  viewer.page.evaluate(() => {
    // Holds each media element that was ever played, also those not in the document, and is put on
    // globalThis so that later calls into the page can reach it.
    const started = new Set<HTMLMediaElement>();
    Object.assign(globalThis, { started });
    // The originals are kept because the replacements call them; looking them up later would find
    // the replacements and never end.
    const [wait, { play }] = [setTimeout, HTMLMediaElement.prototype];
    // But nobody's patience ends sooner.
    const short = (ms: number) => (ms < 20_000 ? ms / 20 : ms);
    // A wait of 1000 ms becomes 50, while one of 20000 ms or more keeps its length, so that time
    // limits do not run out early.
    globalThis.setTimeout = ((go: () => void, ms = 0, ...rest: []) => wait(go, short(ms), ...rest)) as never;
    HTMLMediaElement.prototype.play = function () {
      // Set at each play, since loading a new source puts the rate back to its default. Chromium
      // accepts no rate above 16.
      this.playbackRate = 16;
      started.add(this);
      return play.call(this);
    };
  });

/** Sets the clock of the page to an hour of a day from today. */
const setClock = (days: number, hour: number) =>
  viewer.page.evaluate(
    ([days, hour]) => {
      // It may have been set before.
      const Real = Object.getPrototypeOf(Date) === Function.prototype ? Date : Object.getPrototypeOf(Date);
      // Real is the built-in Date even after an earlier call, so days count from the real today:
      // setClock(0, 2) after setClock(1, 0) leads to today, not tomorrow.
      const then = new Real();
      then.setDate(then.getDate() + days);
      // An offset rather than a fixed time, so the clock goes on running. At 15:20, setClock(1, 0)
      // gives 8 h 40 min ahead; an hour already past today gives a negative offset.
      const ahead = then.setHours(hour, 0) - Real.now();
      globalThis.Date = class extends Real {
        constructor(...parts: unknown[]) {
          // Only a date made without arguments is moved; one made from given parts keeps its
          // meaning.
          super(...(parts.length ? parts : [Real.now() + ahead]));
        }
        static now = () => Real.now() + ahead;
      } as DateConstructor;
    },
    [days, hour] as const,
  );

it('brings up what was learned by heart from the next day on', async () => {
  await hurry();
  await press('Space');
  // Also true while nothing was ever played, hence the wait for sound before leaving the page;
  // without it the check for silence would prove nothing.
  const isSilent = () => viewer.page.evaluate<boolean>('[...started].every((sound) => sound.paused)');
  await until(async () => !(await isSilent()), 'the recitation');
  await press('Escape', 'Escape');
  await shows({ lit: 'read' });
  expect(await isSilent()).toBe(true);
  await pick('hifz');
  await press('Enter');
  await pick('surah-112');
  for (const key of ['to-', 'to-', 'perAyah-', 'perAyah-', 'perAyah-']) await pick(key);
  await press('ArrowDown', 'ArrowDown', 'ArrowDown', 'Enter');
  await viewer.shows('.lesson-status', 'Lesson finished');
  await pick('memorized');
  await press('Escape');
  await shows({ lit: 'surah-112' });
  await press('Escape');
  await viewer.shows('.nothing-due');
  await viewer.shows('.hifz-reached .passage', 'Al-Ikhlas 1–1');

  // More of the kind, the next day.
  await press('Escape', 'Escape');
  await viewer.page.evaluate(() => {
    // The key is found by its beginning, and its one entry serves as the pattern for twelve,
    // surahs 101 to 112, enough to make the list long.
    const key = Object.keys(localStorage).find((name) => name.startsWith('tlv.quran.hifz.'))!;
    const [learned] = JSON.parse(localStorage.getItem(key)!);
    const all = Array.from({ length: 12 }, (_, place) => ({ ...learned, surah: 101 + place }));
    localStorage.setItem(key, JSON.stringify(all));
  });
  await setClock(1, 0);
  await open();
  await pick('hifz');
  await viewer.shows('.passage-group', 'Sabqi (this week)');
  await press(...Array.from({ length: 12 }, () => 'ArrowDown'), 'ArrowRight', 'Enter');
  await viewer.shows('.hifz-reached .passage', 'Al-Ikhlas 1–1');
  // What had the highlight has moved; where it went can be seen.
  const isInView = () =>
    viewer.page.evaluate(() => {
      const [lit, body] = [document.activeElement!, document.querySelector('.quran-body')!];
      return (
        lit.matches('.new-lesson') && lit.getBoundingClientRect().top >= body.getBoundingClientRect().top
      );
    });
  await until(isInView, 'the highlight in view');
  await press('Escape');
});

it('shows the prayers round the present moment, also at night and where the place comes late', async () => {
  viewer.standIn.trouble('place', 'cut');
  await viewer.page.evaluate(() => localStorage.removeItem('tlv.quran.azan.place'));
  await pick('namaz');
  await viewer.shows('.clock-finding');
  await shows({ lit: 'azanSettings' });
  // On the equator the day is the same all year round.
  await viewer.page.evaluate(() => {
    // The sun takes four minutes for a degree, which puts noon near 12 on the local clock in any
    // time zone: at UTC+5 the offset is -300, and -300 / -4 gives 75 degrees east.
    const place = { latitude: 0, longitude: new Date().getTimezoneOffset() / -4, city: '', country: '' };
    localStorage.setItem('tlv.quran.azan.place', JSON.stringify(place));
  });
  const times: unknown[] = [];
  // All that matters shows at once, also in the smallest window.
  const view = { width: 960, height: 540 };
  await viewer.page.setViewportSize(view);
  // Returns the texts of what reaches below the window, so that a failure names them. The height
  // is handed over because a function run in the page cannot see the test's variables.
  const outOfView = () =>
    viewer.page.evaluate(({ height }) => {
      const all = [...document.querySelectorAll('.clock-now, .clock-row, .clock-next')];
      return all.filter((one) => one.getBoundingClientRect().bottom > height).map((one) => one.textContent);
    }, view);
  for (const hour of [2, 9, 23]) {
    await setClock(0, hour);
    // Leaving and opening the screen again has it drawn by the new clock.
    await press('Escape');
    await pick('namaz');
    expect(await outOfView()).toEqual([]);
    times.push(
      await viewer.page.evaluate(() => {
        // Cuts the text from its first digit on, so "Fajr 5:02" becomes "Fajr" and the result does
        // not hang on exact minutes.
        const words = (selector: string) =>
          [...document.querySelectorAll(selector)].map((one) => one.textContent?.replace(/\W*[\d:]+.*/, ''));
        return [
          words('.clock-row.marked .clock-prayer'),
          words('.clock-row:has(+ .running) .clock-prayer'),
          words('.clock-next'),
        ];
      }),
    );
  }
  // Each line holds the marked rows, the row just before the running moment, and what comes next.
  // At 23 the next prayer is already the Fajr of the following day.
  expect(times).toEqual([
    [['Fajr'], ['Isha'], ['Fajr']],
    [['Sunrise', 'Zuhr'], ['Sunrise'], ['Zuhr']],
    [['Isha'], ['Isha'], ['Fajr']],
  ]);
  await viewer.page.setViewportSize({ width: 1920, height: 1080 });
  // The bell goes through its four ways, and stays lit although all is drawn anew.
  for (const title of ['Azan', 'Chime', 'Message', 'Off']) {
    await press('Enter');
    await viewer.shows(`[data-key=bell-Fajr][title=${title}]:focus`);
  }
  // No line of a form is passed over, however far to the side the highlight stands.
  await pick('azanSettings');
  await pick('method-Karachi');
  for (const lit of ['quiet-0-5', 'reminder-30', 'volume+']) {
    await press('ArrowUp');
    await shows({ lit });
  }
  await press('Escape');
  await press('Escape');
});

it('teaches a child the letters with arrows and OK alone', async () => {
  // A voice is added to the system while the section is open.
  await viewer.page.evaluate(() => {
    const heard: string[] = [];
    const speak = (utterance: EventTarget & { text: string }) => {
      heard.push(utterance.text);
      // The end comes in a later task, as with real speech, so whoever waits for it can go on to
      // the next text.
      setTimeout(() => utterance.dispatchEvent(new Event('end')));
    };
    class SpeechSynthesisUtterance extends EventTarget {
      text: string;
      constructor(text: string) {
        super();
        this.text = text;
      }
    }
    Object.assign(globalThis, { heard, SpeechSynthesisUtterance });
    Object.assign(speechSynthesis, { getVoices: () => [{ lang: 'ar-SA' }], speak });
    speechSynthesis.dispatchEvent(new Event('voiceschanged'));
  });
  const heard = () => viewer.page.evaluate<string[]>('heard');
  const tooWide = () =>
    viewer.page.evaluate(() =>
      [...document.querySelectorAll<HTMLElement>('.letter-text')]
        .filter((text) => text.getBoundingClientRect().width > text.parentElement!.clientWidth)
        .map((text) => text.textContent),
    );
  await pick('kids');
  await until(async () => !(await tooWide()).length, 'the letters to fit their tiles');
  await press('ArrowRight', 'Enter');
  await until(async () => !(await tooWide()).length, 'the letters to fit their cards');
  await press('Escape', 'ArrowRight', 'Enter');
  await pick('all');
  await viewer.page.evaluate(() => dispatchEvent(new Event('azan-start')));
  await viewer.shows('[data-key=all][title="Play all"]');
  // Emptied in place, because speak goes on adding to this same array. The count of 27 below is
  // exact, so leftovers would spoil it.
  await viewer.page.evaluate('heard.length = 0');
  await pick('all');
  await until(async () => (await heard()).length === 27, 'all cards to be read');
  await viewer.shows('[data-key=all][title="Play all"]');

  await pick('quiz');
  let known = 27;
  for (let question = 1; question <= 10; question += 1) {
    await until(async () => (await heard()).length > known, `question ${question}`);
    const answer = (await heard()).at(-1)!;
    const options = await viewer.page.locator('.letter-card').allTextContents();
    // The cards run from right to left and the first is lit: an answer at index 2 takes two steps
    // to the left.
    const way = Array.from({ length: options.indexOf(answer) }, () => 'ArrowLeft');
    // A wrong card counts once, however often it is pressed.
    if (question === 1 && way.length) await press('Enter', 'Enter', 'Enter');
    // Counted before the right card is pressed. Afterwards the next question might already be
    // included, and the wait for it would run out.
    known = (await heard()).length;
    await press(...way, 'Enter');
  }
  await viewer.shows('.quiz-finished');
  await press('ArrowRight', 'Enter');
  await shows({ lit: 'lesson-3' });
  // Full stars, although the first question may have begun with three presses on a wrong card.
  await viewer.shows('[data-key=lesson-3]', '★★★');
  await press('Escape', 'Escape');
});

it('needs no connection for what was read or heard once', async () => {
  viewer.standIn.trouble('tv/quran', 'cut');
  viewer.standIn.trouble('recitations', 'cut');
  // Drops all that lived only in the page, such as the hurried timers, the moved clock and the
  // added voice; what still shows must come from storage.
  await viewer.page.reload();
  await viewer.shows('.home');
  await open();
  await viewer.shows('.wide-tile', 'Ayah 5');
  await pick('continue');
  await viewer.shows('.ayah .translation[lang=fr]', '4. Ceux qui croient');
  await pick('ayah-4');
  await shows({ ayah: 'ayah-4', button: 'Pause' });
  // No test before asked for this ayah, so with the connection cut it has to fail, unlike ayah-4,
  // which was heard earlier.
  await pick('ayah-80');
  await viewer.shows('.reading-error', 'Could not play the audio. Check the internet.');
  await shows({ ayah: undefined, button: 'Play' });
  await press('Escape', 'Escape');
  await viewer.isGone('.quran');
});

it('speaks Urdu from right to left, as soon as it is chosen', async () => {
  await open();
  await pick('settings');
  // What stands below the last choice can be read with the remote, too.
  await viewer.page.setViewportSize({ width: 960, height: 540 });
  // Puts the last choice at the lower edge of a small window, with the credits below it out of
  // view, so that only the key press can bring them up.
  await viewer.page.locator('[data-key="size+"]').evaluate((last) => {
    last.focus({ preventScroll: true });
    last.scrollIntoView({ block: 'end' });
  });
  await press('ArrowDown');
  await viewer.page.waitForFunction(
    () => document.querySelector('.quran-credits')!.getBoundingClientRect().bottom < innerHeight,
  );
  await viewer.page.setViewportSize({ width: 1920, height: 1080 });
  await pick('lang-ur');
  await viewer.shows('.quran[dir=rtl] .quran-title', 'ترتیبات');
  await press('Escape');
  await viewer.shows('.book-title', 'قرآن پڑھیں');
  await shows({ lit: 'settings' });
  // The books stand the other way round.
  await press('ArrowDown');
  await shows({ lit: 'namaz' });
  // From kids, ArrowRight led on to the other books in the first test; now it leads back to kids,
  // which shows that the order is mirrored.
  await press('ArrowRight', 'ArrowRight', 'ArrowRight');
  await shows({ lit: 'kids' });
});
