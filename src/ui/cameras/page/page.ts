// What runs in the camera maker's page: it finds its way by what a page shows, and relies on nothing else of it.
// The window sends this text with every look at the page; what was set up first stays.
import { memory } from './memory.ts';
import { one } from './one.ts';
import { autoLogin, hasSession, keepSession, login } from './signin.ts';

const page = { v: 3, memory, login, one, autoLogin, hasSession, keepSession };

declare global {
  var __lc: typeof page | undefined;
}

if (globalThis.__lc?.v !== page.v) globalThis.__lc = page;
