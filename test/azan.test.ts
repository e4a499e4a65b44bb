// The call to prayer comes over whatever has the window, takes the keyboard first, and gives everything back.
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Program, startProgram, tellPage, until } from './program.ts';
import { openAlone } from './screen.ts';

// Playwright passes over foreign pages unless it is told to look at everything.
process.env.PW_CHROMIUM_ATTACH_TO_OTHER = '1';

/**
 * Compared letter by letter with the address a page reports, and written into the code of SCREEN
 * as well.
 */
const FILM = 'https://films-lantern.standin.test/boat';

/** What the viewer may be at when it comes. Each is opened on its own and has the keyboard. */
const SCREEN = `
  import { createWebView } from '../shell/webview.ts';
  import { openBrowser } from './browser/browser.ts';
  import { closeDialogs, dialog, h } from './frame/dom.ts';
  import { install, push } from './frame/nav.ts';
  import * as remote from './frame/remote.ts';
  import { playVideo } from './library/video.ts';
  import { fire, startWatcher } from './prayer/azan.ts';
  import { set } from './prayer/settings.ts';
  import { refreshVoices } from './prayer/voices.ts';

  const app = document.getElementById('app');
  install();
  remote.install();
  remote.setHost(new Proxy({}, { get: (_, name) => () => heard.push('phone: ' + name) }));
  globalThis.heard = [];
  globalThis.Audio = class extends Audio {
    constructor() {
      super();
      globalThis.recording = this;
    }
  };
  addEventListener('azan-start', () => heard.push('start'));
  const pause = () => {
    heard.push('pause');
    return () => heard.push('resume');
  };
  Object.assign(globalThis, {
    set,
    startWatcher: () => startWatcher({ pause }),
    azan: () => fire({ prayer: 'Zuhr', at: Date.now(), mode: 'Azan', reminder: false }, { pause }),
    open: {
      box: () => void dialog({ title: 'Box', buttons: [{ label: 'Yes' }, { label: 'No' }], focusIndex: 1 }),
      page() {
        const view = createWebView({ partition: 'persist:browser', src: 'https://tv.standin.test/channel/ytc.html' });
        app.replaceChildren(view.element);
        view.on('ready', () => view.focus());
      },
      /** Gives what begins the song: its screen is there before. */
      song() {
        closeDialogs();
        const screen = h('div');
        app.replaceChildren(screen);
        push(screen);
        return () => {
          globalThis.closeSong = playVideo(screen, { kind: 'page', url: '${FILM}' }, 'Song', () => {});
        };
      },
      site() {
        globalThis.closeSite = openBrowser({ url: '${FILM}', onClose() {} });
      },
      film() {
        const film = h('video', { muted: true, src: 'https://downloads.standin.test/media/plc-ad-1.mp4' });
        app.append(film);
        void film.play();
      },
      frame() {
        const frame = h('iframe', { srcdoc: '<input autofocus>' });
        frame.addEventListener('load', () => frame.contentDocument.querySelector('input').focus());
        app.replaceChildren(frame);
        push(frame, () => heard.push('a key'));
      },
    },
  });
  set('place', { latitude: 43.65, longitude: -79.38, city: '', country: 'CA' });
  globalThis.isReady = refreshVoices().then(() => true);`;

/**
 * One program serves all the tests, in their order, so each has to close what it opened and those
 * that read "heard" empty it first.
 */
let program: Program;
/**
 * The code goes over as a string and sees the globals that SCREEN sets up. A promise it ends in is
 * awaited. The type is only the caller's word; nothing checks it.
 */
const inWindow = <Value = unknown>(code: string) => program.page.evaluate<Value>(code);
/** The tag of what has the keyboard, and its words. */
const lit = () =>
  inWindow(
    '[document.hasFocus(), document.activeElement.tagName, document.activeElement.textContent].join()',
  );
/**
 * Matches the class "azan" alone; a banner with only the class "azan-banner" doesn't count as
 * open.
 */
const isOpen = () => inWindow<boolean>('document.querySelector(".azan") !== null');

/**
 * Presses again and again, since a key in the first moment is ignored. It looks after each press
 * and stops once the azan is gone, so that no further press reaches what lay beneath.
 */
async function pressUntilClosed(key: string): Promise<void> {
  const isClosed = async () => {
    await program.press(key);
    return !(await isOpen());
  };
  await until(isClosed, 'the end of the azan');
}

beforeAll(async () => {
  // The zone has to fit the place that SCREEN sets: the times expected further down, such as 12:18
  // PM, are read on Toronto's clock.
  program = await startProgram({
    env: { TZ: 'America/Toronto', LANG: 'en_US.UTF-8', DBUS_SESSION_BUS_ADDRESS: 'disabled:' },
  });
  await openAlone(program, SCREEN);
  // Waits for the voices, so that the first azan doesn't start before they have been fetched.
  await inWindow('isReady');
});
afterAll(() => program.stop());

// Each row gives the screen, the tag and words of what has the keyboard there, and the key that
// ends the azan. A foreign page and a frame show no words of their own, so nothing follows the
// comma.
it.each([
  ['box', 'BUTTON,No', 'Enter'],
  ['page', 'CONTROLLEDFRAME,', 'Escape'],
  ['frame', 'IFRAME,', 'Enter'],
])('takes the keyboard from a %s, and gives it back', async (screen, before, key) => {
  await inWindow(`heard.length = 0; open.${screen}()`);
  // The page and the frame take the keyboard only after they have loaded. An azan before that
  // would have nothing to give back.
  await until(async () => (await lit()) === `true,${before}`, `the keyboard in the ${screen}`);
  // A press in its first moment was meant for what it covers.
  await inWindow(`azan(); for (const type of ['keydown', 'keyup'])
    document.activeElement.dispatchEvent(new KeyboardEvent(type, { key: '${key}', bubbles: true }))`);
  expect(await lit()).toBe('true,BUTTON,■  Stop Azan');
  // None of these may close the azan or get through it. The space is among them because it would
  // normally press the button that has the keyboard.
  await program.press('ArrowLeft', '5', 'a', 'PageDown', ' ');
  expect(await isOpen()).toBe(true);
  await pressUntilClosed(key);
  expect(await lit()).toBe(`true,${before}`);
  // The list would also show a second pause, a key that reached the frame ("a key") or a call to
  // the phone's host ("phone: ..."), so this line checks that none of them happened.
  expect(await inWindow('heard.join()')).toBe('start,pause,resume');
});

it('silences a film in a page, and neither the phone nor the system gets past it', async () => {
  await inWindow('heard.length = 0; open.site()');
  // The film is in a page of its own, outside the window's document, so it has to be looked for
  // among all pages of the browser.
  const site = await until(() => {
    const pages = program.browser.contexts().flatMap((context) => context.pages());
    return pages.find((page) => page.url() === FILM);
  }, 'the page');
  // A page that has no video yet counts as not playing.
  const isPlaying = () => site.evaluate('!(document.querySelector("video")?.paused ?? true)');
  await until(isPlaying, 'the film');
  await inWindow('azan()');
  await until(async () => !(await isPlaying()), 'silence');
  // Each of these would leave a "phone: ..." in the list if it got to the host that SCREEN sets;
  // the last line of the test finds none.
  await tellPage(program.page, 'remote', { cmd: 'go', arg: '5' });
  await tellPage(program.page, 'remote', { cmd: 'text', arg: 'News' });
  await tellPage(program.page, 'remote', { cmd: 'key', arg: 3 });
  // As the system's own pause key does.
  await inWindow('recording.pause()');
  // "recording" is the Audio that the window made last. Once paused from outside, it has to start
  // again by itself.
  await until(() => inWindow('!recording.paused'), 'the recording');
  await pressUntilClosed('Escape');
  await until(isPlaying, 'the film');
  await inWindow('closeSite()');
  expect(await inWindow('heard.join()')).toBe('start,pause,resume');
});

it.each([
  ['azan()', 'true'],
  ['open.box()', 'false'],
])('lets the next song begin under %s, and gives it the keyboard afterwards', async (cover, isSilent) => {
  // The cover comes between the song's screen and its start. The braces keep "begin" local, so the
  // second row can declare it again in the same window.
  await inWindow(`{ const begin = open.song(); ${cover}; begin(); }`);
  // Before its first page the frame gives no answer.
  const isMuted = () =>
    inWindow(`Promise.race([
      document.querySelector('controlledframe')?.isAudioMuted().then(String),
      new Promise((done) => setTimeout(done, 1000)),
    ])`);
  // After a second without an answer the race gives undefined, which equals neither "true" nor
  // "false", and the question is put again. Without that limit one unanswered call would hold up
  // the test.
  await until(async () => (await isMuted()) === isSilent, 'the song');
  const isCovered = () => inWindow('document.querySelector(".azan, .dialog") !== null');
  // Enter does for both covers: it stops the azan and presses the button that has the focus in the
  // box.
  await until(async () => {
    await program.press('Enter');
    return !(await isCovered());
  }, 'the song alone');
  await until(async () => (await lit()) === 'true,CONTROLLEDFRAME,', 'the keyboard in its page');
  await until(async () => (await isMuted()) === 'false', 'its sound');
  await inWindow('closeSong()');
});

it('holds the pictures that play, and those that begin meanwhile, until its recording ends', async () => {
  // A film counts only once its time has moved on from 0, so one that was told to play but shows
  // nothing yet is left out.
  const playing = () =>
    inWindow(
      '[...document.querySelectorAll("video")].filter((film) => !film.paused && film.currentTime).length',
    );
  await inWindow('open.film()');
  await until(async () => (await playing()) === 1, 'the film');
  // Both calls go in one piece of code, so the second film begins while the azan is up.
  await inWindow('azan(); open.film()');
  // Above 2, a video has enough data to go on playing. Without this wait, the 0 below could merely
  // mean that the films were still loading.
  await until(
    () => inWindow('[...document.querySelectorAll("video")].every((film) => film.readyState > 2)'),
    'both',
  );
  expect(await playing()).toBe(0);
  await pressUntilClosed('Escape');
  await until(async () => (await playing()) === 2, 'both films');

  // From here on the recording can't be fetched. The message still has to come, but the azan must
  // not stay open and hold the films without a sound to end it.
  program.standIn.trouble('tv/quran/azan/calm.mp3', { status: 404 });
  await inWindow('azan()');
  await program.page.locator('.azan-banner', { hasText: "It's time for Zuhr" }).click();
  expect(await isOpen(), 'A recording that is missing ends it.').toBe(false);
  expect(await playing()).toBe(2);
});

it('comes when it is due, whatever is set around that moment, and not once it is long past', async () => {
  const { clock } = program.page;
  const at = (time: string) => new Date(`2027-12-21T${time}-05:00`).getTime();
  // fastForward takes a distance, so the page's own time is read first. It fires each due timer at
  // most once, like a computer waking from sleep, whereas runFor goes through every tick.
  const jumpTo = async (time: string) => clock.fastForward(at(time) - (await inWindow<number>('Date.now()')));
  /** What the banner says; it is gone afterwards. */
  const said = async () => {
    // Doesn't wait: with no banner open the answer is an empty string. The click puts the banner
    // away, so the next call sees only what is new.
    const banner = program.page.locator('.azan-banner:popover-open');
    if (!(await banner.count())) return '';
    const text = await banner.innerText();
    await banner.click();
    return text.replace(/\s+/g, ' ');
  };
  // The banner is alone: the system shows no notifications, and the engine's own would name no program.
  expect(await inWindow('Notification.permission')).toBe('denied');
  // The clock is put in before the watcher starts, so that the watcher's timers run on it too.
  await clock.install({ time: at('12:00:00') });
  // From here on it moves only when told to.
  await clock.pauseAt(at('12:17:54'));
  await inWindow(`set('modes', Object.fromEntries(['Zuhr', 'Asr', 'Maghrib', 'Isha'].map((id) => [id, 'Message'])));
    globalThis.stop = startWatcher()`);
  // 12:17:54 and 8 seconds make 12:18:02, with no message yet. Then a setting changes, and 3
  // seconds later the message must be there all the same.
  await clock.runFor(8000);
  expect(await said()).toBe('');
  await inWindow('set("volume", 50)');
  await clock.runFor(3000);
  expect(await said()).toBe("🔔 It's time for Zuhr 12:18 PM");
  // Back to 12:17:30, then 40 seconds on to 12:18:10: the same moment passes a second time and
  // must not be announced again.
  await clock.setSystemTime(at('12:17:30'));
  await clock.runFor(40_000);
  expect(await said(), 'The clock was set right meanwhile.').toBe('');
  // The banner gives 2:26 as the time of Asr, so a message that is almost two minutes late still
  // comes.
  await jumpTo('14:27:59');
  expect(await said()).toBe("🔔 It's time for Asr 2:26 PM");
  await jumpTo('16:45:00');
  expect(await said()).toBe('');
  // Maghrib has a message set as well, yet after this long jump the banner names Isha alone.
  await jumpTo('18:10:00');
  await clock.runFor(10_000);
  expect(await said()).toBe("🔔 It's time for Isha 6:10 PM");
  // The service that tells the place may have been down at the start.
  await inWindow('localStorage.removeItem("tlv.quran.azan.place")');
  await jumpTo('18:21:00');
  // The stored place was removed above, so finding one here means that the running watcher has
  // asked for it again.
  await until(() => inWindow('localStorage.getItem("tlv.quran.azan.place")'), 'the place');
  await inWindow('stop()');
});

// The last one: once a film was as large as the window, no page believes any more that it has the keyboard.
it('leaves a film as large as it was', async () => {
  await inWindow('open.site()');
  const site = await until(() => {
    const pages = program.browser.contexts().flatMap((context) => context.pages());
    return pages.find((page) => page.url() === FILM);
  }, 'the page');
  const isFull = () => inWindow<boolean>('document.fullscreenElement !== null');
  // The request may fail while the page isn't ready, so errors are swallowed and it is made again
  // until the window itself reports the full size.
  await until(async () => {
    await site.evaluate('document.documentElement?.requestFullscreen()').catch(() => {});
    return isFull();
  }, 'its full size');
  await inWindow('azan()');
  await pressUntilClosed('Enter');
  // Checked after the azan has closed: neither its coming nor its going may end the full screen.
  expect(await isFull()).toBe(true);
  await inWindow('closeSite()');
});
