// A quiet night behind the children's screens: stars, two hills and a mosque with lit windows.
import { h } from '../../frame/dom.ts';

const WIDTH = 1920;
const HEIGHT = 1080;

/** Places that look like chance and are the same in every drawing. */
function starField(count: number): string {
  const places = Array.from({ length: count }, (_, star) => {
    const [x, y] = [(star * 733 + 91) % WIDTH, (star * star * 37 + star * 151) % (HEIGHT * 0.62)];
    const [radius, light] = [0.8 + (star % 3) * 0.5, 0.25 + (star % 5) * 0.1];
    return `<circle cx="${x}" cy="${y.toFixed(0)}" r="${radius}" opacity="${light.toFixed(2)}"/>`;
  });
  return `<g fill="#fff">${places.join('')}</g>`;
}

const MOSQUE = `<g class="mosque" transform="translate(220 838)">
<path fill="var(--hill-2)" d="M0 40h18v92H0zM126 40h18v92h-18zM9 18l9 22H0zM135 18l9 22h-18zM30 132V78c0-26 20-42 42-52 22 10 42 26 42 52v54zM170 96h74v36h-74zM262 74h66v58h-66zM295 50l33 24h-66zM346 104h58v28h-58z"/>
<path fill="none" stroke="var(--hill-2)" stroke-width="4" d="M72 26V10"/>
<path fill="#ffcf7a" d="M79-7a11 11 0 1 0 2 15 9 9 0 0 1-2-15z"/>
<path fill="#ffcf7a" d="M46 96a6 6 0 0 1 12 0v12H46zM66 96a6 6 0 0 1 12 0v12H66zM86 96a6 6 0 0 1 12 0v12H86zM186 108h12v13h-12zM214 108h12v13h-12zM290 98h12v14h-12zM366 112h12v12h-12z"/>
</g>`;

/** Lies behind the screen, as wide as the window. */
export const nightScenery = (): HTMLElement =>
  h('div.night', {
    'aria-hidden': 'true',
    html: `<svg viewBox="0 0 ${WIDTH} ${HEIGHT}" preserveAspectRatio="xMidYMax slice">${starField(70)}
<path fill="var(--hill-1)" d="M0 930c220-60 420-70 660-20s420 60 660 4 420-50 600-4v170H0z"/>${MOSQUE}
<path fill="var(--hill-2)" d="M0 980c260-60 520-40 800 6s640 40 1120-26v120H0z"/></svg>`,
  });
