// The weather's panels, with the day and the time.
import { minutesOfDay, twelveHours } from '../../frame/clock.ts';
import { h } from '../../frame/dom.ts';
import { settings } from '../../prayer/settings.ts';
import type { InfoData } from '../data.ts';
import { fadeTo, filling, inTurn, isTurn, type Panel, write } from '../panel.ts';
import { wx } from '../sky/picture.ts';
import { WORDS } from './signs.ts';
import { type Box, cp24Slides, degrees, type Line, type Slide } from './slides.ts';

/** Seconds that a slide stays. */
const SLIDE = 8;

/** The day, and the weather now. */
export function dateBar(data: InfoData): Panel {
  const date = h('span.info-date');
  const now = h('span.info-now');
  const fill = filling(now, ({ icon, temperature }: { icon: string; temperature: number }) => [
    wx(icon, 22),
    h('span.info-word', h('span', WORDS[icon] ?? '')),
    h('span', degrees(temperature)),
  ]);
  return {
    element: h('div.info-day', date, now),
    update() {
      // As in "Mon Oct 27 2025", in English whatever the system speaks.
      const [weekday = '', month = '', day] = new Date().toDateString().split(' ');
      // `toDateString` pads the day to two digits, so "Sat Nov 01 2025" goes through `Number` and
      // comes out as "SAT NOV 1".
      write(date, `${weekday} ${month} ${Number(day)}`.toUpperCase());
      const { forecast } = data;
      // The date is written on every update, but the weather only at its turn. Without a forecast,
      // the bar keeps the weather it last showed.
      if (forecast && isTurn(data, SLIDE, now)) {
        fill({ icon: forecast.icon, temperature: forecast.temperature });
      }
    },
  };
}

export function clockBar(): Panel {
  const time = h('span');
  const half = h('span.info-half');
  return {
    element: h('div.info-clock', time, half),
    update() {
      const clock = twelveHours(minutesOfDay());
      // The seconds are padded so that the text keeps its width: five seconds past 6:12 reads
      // "6:12:05".
      write(time, `${clock.time}:${String(new Date().getSeconds()).padStart(2, '0')}`);
      write(half, clock.half);
    },
  };
}

/** Letters that have room in the titles of all a slide's boxes together. */
const TITLE_LETTERS = 28;

function drawBox({ title, day, icon, value, isSign, isHigh }: Box): HTMLElement {
  const name = h('div.slide-title', h('b.line', title), day !== undefined && h('span', day));
  const worth = h('div.slide-value', value);
  // A clock time counts as long even at four characters, as "6:12" does, while "−12°", with four
  // as well, keeps the usual size.
  worth.classList.toggle('long', value.length > 4 || value.includes(':'));
  const element = h('div.slide-box', name, isSign ? h('span.slide-sign', icon) : wx(icon, 36), worth);
  element.classList.toggle('high', Boolean(isHigh));
  return element;
}

const drawLine = ({ text, isWarning }: Line): HTMLElement =>
  isWarning ? h('div.slide-line.warning', h('span', '⚠'), h('span', text)) : h('div.slide-line', text);

function drawSlide(slide: Slide): HTMLElement {
  if ('lines' in slide) return h('div.slide-body.lines', slide.lines.map(drawLine));
  const { boxes } = slide;
  // The letters are shared out evenly: five boxes get 5.6 each, so SUNRISE with its seven makes
  // the whole slide small, while three towns get 9.3 each and BRAMPTON with its eight still fits.
  // The day's number isn't counted.
  const isLong = boxes.some(({ title }) => title.length > TITLE_LETTERS / boxes.length);
  return h(isLong ? 'div.slide-body.small' : 'div.slide-body', boxes.map(drawBox));
}

export function slideBox(data: InfoData): Panel {
  const header = h('b.line');
  const marks = h('span.slide-marks');
  const body = h('div.slide-bodies');
  let shown = '';
  return {
    element: h('div.info-slides', h('div.slide-header', header, marks), body),
    update() {
      if (!isTurn(data, SLIDE, body)) return;
      const slides = cp24Slides(data.forecast, data.nearby, data.alerts);
      const slide = inTurn(slides, data, SLIDE);
      // With no slide to show, the header, the marks and the body all stay as they were.
      if (!slide) return;
      write(header, slide.header);
      // The filled mark is found by identity, so `slide` must come from this very array. The
      // second of three slides gives "○●○", a lone slide no marks.
      write(marks, slides.length > 1 ? slides.map((one) => (one === slide ? '●' : '○')).join('') : '');
      // The same one again doesn't come anew.
      const text = JSON.stringify(slide);
      // `cp24Slides` builds new objects on each call, so only their text can tell whether the
      // slide has changed.
      if (text !== shown) fadeTo(body, drawSlide(slide));
      shown = text;
    },
  };
}

/** What the temperature feels like, the humidity and the wind. */
export function feelsLine(data: InfoData): Panel {
  const element = h('div.info-feels');
  const fill = filling(element, (parts: readonly string[]) => parts.map((part) => h('span', part)));
  return {
    element,
    update() {
      if (!data.forecast || !isTurn(data, SLIDE, element)) return;
      const { feelsLike, humidity, wind, unit } = data.forecast;
      // Humidity and wind are tested against `undefined`, so that a value of 0 is still shown. A
      // missing one becomes `false`, which the filter below takes out.
      const parts = [
        `Feels ${degrees(feelsLike)}`,
        humidity !== undefined && `💧 ${humidity}%`,
        wind !== undefined && `Wind ${wind} ${unit === 'F' ? 'mph' : 'km/h'}`,
      ];
      fill(parts.filter((part) => part !== false));
    },
  };
}

export function rightNow(data: InfoData): Panel {
  const words = h('span.line');
  let city: string | undefined;
  return {
    element: h('div.info-place', words),
    update() {
      // The place may be found a moment after the mode has been built.
      if (city && data.sec % SLIDE) return;
      // Until a city is known, the settings are read on every update. After that they are read
      // only when `data.sec` is a multiple of 8, which is when a changed city appears.
      city = settings().place?.city;
      write(words, `${city ?? ''} right now`.trim().toUpperCase());
    },
  };
}
