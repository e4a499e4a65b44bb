// A window with nothing but the frame in it, for the tests of what every screen stands on.
import * as dom from '../src/ui/frame/dom.ts';
import * as nav from '../src/ui/frame/nav.ts';
import { openSection } from '../src/ui/frame/section.ts';
import { quiet } from '../src/ui/frame/unasked.ts';

const screen = dom.h('div.screen');
/** Every key that the screen's layer was offered, and what was pressed. */
const heard: string[] = [];

/** A button at a place, 80 pixels wide and 40 high. */
function put(name: string, left: number, top: number): void {
  const made = dom.button(name, () => heard.push(`press ${name}`));
  made.id = name;
  made.style.cssText = `position: absolute; left: ${left}px; top: ${top}px; width: 80px; height: 40px; min-height: 0; padding: 0`;
  screen.append(made);
}

const frame = { ...dom, ...nav, openSection, quiet, heard, put, screen };
declare global {
  var screenFrame: typeof frame;
}
globalThis.screenFrame = frame;

document.getElementById('app')?.replaceChildren(screen);
nav.install();
nav.push(screen, (key) => {
  heard.push(key);
  return false;
});
