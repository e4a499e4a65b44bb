// The top bar's left end: the program's logo, what the channel list is called, the clock and the weather.
import { h } from '../frame/dom.ts';
import { momentText, timeText } from '../frame/util.ts';
import { now as weatherNow } from '../info/weather/now.ts';

const CLOCK_MS = 10_000;
const WEATHER_MS = 30 * 60_000;
/** After a look-up that brought nothing. */
const WEATHER_AGAIN_MS = 5 * 60_000;

/** The day and the time, as the system's language writes them. */
function clockText(moment: number): string {
  const day = momentText(moment, { weekday: 'short', month: 'short', day: 'numeric' });
  return `${day}  ${timeText(moment)}`;
}

/** Shows the time in an element from now on; returns what stops that. */
export function runClock(element: HTMLElement, text: (moment: number) => string = clockText): () => void {
  let timer: ReturnType<typeof setTimeout>;
  const draw = () => {
    const moment = Date.now();
    element.textContent = text(moment);
    // On the full ten seconds, so that all clocks turn the minute together.
    timer = setTimeout(draw, CLOCK_MS + 10 - (moment % CLOCK_MS));
  };
  draw();
  return () => clearTimeout(timer);
}

/** Shows the weather in an element from now on, as long as there is any; returns what stops that. */
export function runWeather(element: HTMLElement): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isOver = false;
  const load = async () => {
    const text = await weatherNow();
    if (isOver) return;
    element.textContent = text ?? '';
    timer = setTimeout(load, text ? WEATHER_MS : WEATHER_AGAIN_MS);
  };
  void load();
  return () => {
    isOver = true;
    clearTimeout(timer);
  };
}

/** For a screen that stays for the whole run. */
export function brandBlock(): { element: HTMLElement; setTitle(text: string): void } {
  const title = h('div.brand-title.line');
  const clock = h('span');
  const weather = h('span');
  runClock(clock);
  runWeather(weather);
  return {
    element: h(
      'div.brand',
      h('img.brand-logo', { src: 'icon.png', alt: '' }),
      h('div.brand-words', title, h('div.brand-about.quiet', clock, weather)),
    ),
    setTitle(text) {
      title.textContent = text;
    },
  };
}
