// A viewer in front of the program with a channel list of the test's own: what the remote does, and what shows.
import { type Service, startStandIn } from '../standin/server.ts';
import { streams } from '../standin/streams.ts';
import { type Program, type ProgramOptions, startProgram, until } from './program.ts';

export interface Viewer extends Program {
  /** What has the highlight: a button's or chip's text, a channel's name, or "picture". */
  lit(): Promise<string>;
  litIs(wanted: string): Promise<void>;
  /** Presses keys one by one; each must bring the highlight to the place named beside it. */
  walk(steps: readonly (readonly [key: string, lit: string])[]): Promise<void>;
  /** Waits until the element is on the screen, with this text when one is given. */
  shows(selector: string, text?: string | RegExp): Promise<void>;
  isGone(selector: string): Promise<void>;
}

interface ViewerOptions extends ProgramOptions {
  /** What answers besides the channel list and its streams. */
  services?: readonly Service[];
}

/** `list` has a line for each channel, as in "Subh News | pk | Urdu | News"; a fifth word names a bad server. */
export async function startViewer(
  list: readonly string[],
  { services = [], ...options }: ViewerOptions = {},
): Promise<Viewer> {
  const entries = list.map((line) => {
    const [name = '', country = '', language = '', genre = '', way = 'live'] = line.split(' | ');
    const details = `tvg-country="${country}" tvg-language="${language}" tvg-genre="${genre}"`;
    const url = `https://streams.standin.test/${way}/lake/${encodeURIComponent(name)}/index.m3u8`;
    return `#EXTINF:-1 ${details},${name}\n${url}`;
  });
  const body = `#EXTM3U\n${entries.join('\n')}\n`;
  // Nothing else of the maker's answers, so that the list is what the test says.
  const standIn = await startStandIn([
    ({ path }) => (path === '/AllChannels.m3u' ? { body } : undefined),
    ...services,
    streams,
  ]);
  const program = await startProgram({ ...options, standIn });
  const { page } = program;

  const viewer: Viewer = {
    ...program,
    lit: () =>
      page.evaluate(() => {
        const lit = document.activeElement;
        if (lit?.matches('.picture')) return 'picture';
        const words = lit?.querySelector('.channel-name, .bar-label, .row-name, .poster-name') ?? lit;
        return (words?.textContent ?? '').trim();
      }),
    async litIs(wanted) {
      let lit = '';
      const look = async () => {
        lit = await viewer.lit();
        return lit === wanted;
      };
      await until(look, `the highlight on "${wanted}"`, 10_000).catch((error) => {
        throw new Error(`${error.message}: it is on "${lit}"`);
      });
    },
    async walk(steps) {
      for (const [key, lit] of steps) {
        await program.press(key);
        await viewer.litIs(lit);
      }
    },
    async shows(selector, text) {
      const found = text === undefined ? page.locator(selector) : page.locator(selector, { hasText: text });
      await until(() => found.first().isVisible(), `${selector} ${text ?? ''}`);
    },
    async isGone(selector) {
      await until(async () => !(await page.locator(selector).first().isVisible()), `the end of ${selector}`);
    },
    async stop() {
      await program.stop();
      await standIn.close();
    },
  };
  await viewer.shows('.home');
  return viewer;
}
