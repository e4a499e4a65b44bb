// Some sites keep a sign-in in cookies that end with the browser. For a site that is meant to stay signed in,
// they get a date to end on.
import type { Session } from './protocol.ts';
import type { LastingCookies } from './shell.ts';

/** The engine tells of no change of a cookie, and a page's scripts may change one at any time. */
const LOOK_MS = 5000;
const DAY_S = 86_400;

export function keepCookies(session: Session, { days, isMeant }: LastingCookies): void {
  async function look(): Promise<void> {
    const { cookies } = await session.send('Network.getAllCookies');
    for (const { name, value, domain, path, httpOnly, sameSite, session: endsWithBrowser } of cookies) {
      const host = domain.replace(/^\./, '');
      if (!endsWithBrowser || !isMeant(host)) continue;
      session.tell('Network.setCookie', {
        name,
        value,
        url: `https://${host}${path}`,
        // Without a dot it was set for this one host.
        ...(host !== domain && { domain }),
        path,
        secure: true,
        httpOnly,
        sameSite,
        expires: Math.floor(Date.now() / 1000) + days * DAY_S,
      });
    }
  }
  const lookNow = () => void look().catch(() => {});
  const timer = setInterval(lookNow, LOOK_MS);
  session.on('Page.loadEventFired', lookNow);
  session.onEnded(() => clearInterval(timer));
}
