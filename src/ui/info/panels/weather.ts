// The weather's panels, with the day and the time.
import { minutesOfDay, twelveHours } from '../../frame/clock.ts';
import { h } from '../../frame/dom.ts';
import { settings } from '../../prayer/settings.ts';
import type { InfoData } from '../data.ts';
import { WORDS } from '../news/sky.ts';
import { wx } from '../sky/picture.ts';
import { type Box, cp24Slides, degrees, type Line, type Slide } from '../slides.ts';
import { fadeTo, filling, inTurn, isTurn, type Panel, write } from './panel.ts';

/** Seconds that a slide stays. */
const SLIDE = 8;

/** The day, and the weather now. */
export function dateBar(data: InfoData): Panel {
  const date = h('span.info-date');
  const now = h('span.info-now');
  // The object passed in is new on each turn, but filling compares its JSON text, so the nodes are
  // rebuilt only for another icon or temperature.
  const fill = filling(now, ({ icon, temperature }: { icon: string; temperature: number }) => [
    wx(icon, 22),
    h('span.line', WORDS[icon] ?? ''),
    h('span', degrees(temperature)),
  ]);
  return {
    element: h('div.info-day', date, now),
    // The date is checked on each call, the weather only on a slide's turn or while `now` is still
    // empty. A fresh forecast can therefore wait some seconds before it shows.
    update() {
      // As in "Mon Oct 27 2025", in English whatever the system speaks.
      const [weekday = '', month = '', day] = new Date().toDateString().split(' ');
      // toDateString pads the day to two digits; Number turns "05" into 5.
      write(date, `${weekday} ${month} ${Number(day)}`.toUpperCase());
      const { forecast } = data;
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
    // Seconds are padded so that 7 shows as "07" and the text keeps its length.
    update() {
      const clock = twelveHours(minutesOfDay());
      write(time, `${clock.time}:${String(new Date().getSeconds()).padStart(2, '0')}`);
      write(half, clock.half);
    },
  };
}

function drawBox({ title, day, icon, value, isSign, isHigh }: Box): HTMLElement {
  const element = h(
    'div.slide-box',
    h('div.slide-title', h('b.line', title), day !== undefined && h('span', day)),
    isSign ? h('span.slide-sign', icon) : wx(icon, 36),
    h(value.length > 4 ? 'div.slide-value.long' : 'div.slide-value', value),
  );
  // With undefined as its second argument, toggle would switch the class on here, so a missing
  // isHigh has to become false first.
  element.classList.toggle('high', Boolean(isHigh));
  return element;
}

const drawLine = ({ text, isWarning }: Line) =>
  h(isWarning ? 'div.slide-line.warning' : 'div.slide-line', h('span.line', isWarning ? `⚠ ${text}` : text));

export function slideBox(data: InfoData): Panel {
  const header = h('b.line');
  const marks = h('span.slide-marks');
  const body = h('div.slide-bodies');
  let shown = '';

  // The header and marks are written before the early return, because the number of slides or the
  // place can change while the slide itself stays equal. Three slides at place 1 give ○●○; a
  // single slide has no marks.
  function show(slide: Slide, count: number, place: number): void {
    write(header, slide.header);
    write(
      marks,
      count > 1 ? Array.from({ length: count }, (_, mark) => (mark === place ? '●' : '○')).join('') : '',
    );
    const text = JSON.stringify(slide);
    // Slides are compared by content, not identity, so an equal slide from a newly made list
    // doesn't fade in again.
    if (text === shown) return;
    shown = text;
    const parts = 'lines' in slide ? slide.lines.map(drawLine) : slide.boxes.map(drawBox);
    fadeTo(body, h('lines' in slide ? 'div.slide-body.lines' : 'div.slide-body', parts));
  }

  return {
    element: h('div.info-slides', h('div.slide-header', header, marks), body),
    update() {
      // fadeTo leaves the new slide in the body, so after the first one isTurn lets through only
      // seconds that divide by SLIDE.
      if (!isTurn(data, SLIDE, body)) return;
      const slides = cp24Slides(data.forecast, data.nearby, data.alerts);
      const slide = inTurn(slides, data, SLIDE);
      // indexOf compares by identity, which works because the slide was taken from this same
      // array. With no slides inTurn gives undefined, and what was shown before stays.
      if (slide) show(slide, slides.length, slides.indexOf(slide));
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
      // A part whose value is undefined becomes false and is filtered out below. The test is
      // against undefined, so a humidity of 0 still shows.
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
  const element = h('div.info-place');
  const words = h('span.line');
  element.append(words);
  return {
    element,
    // The settings are read anew on each turn, so another city appears at the next multiple of
    // SLIDE seconds without a rebuild.
    update() {
      if (isTurn(data, SLIDE, words))
        write(words, `${settings().place?.city ?? ''} right now`.trim().toUpperCase());
    },
  };
}
