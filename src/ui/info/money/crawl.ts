// The line of markets, rates and gold that moves along the bottom without end.
import { h } from '../../frame/dom.ts';
import { goldOf, type InfoData } from '../data.ts';
import type { Panel } from '../panel.ts';
import { marketPrice } from './markets.ts';
import { changeMark, GOLD, rateMark } from './panels.ts';
import { rateItems, tolaItems } from './rates.ts';

const LETTERS_A_SECOND = 5;
const SHORTEST_MS = 20_000;

/** A piece of the line; its name finds it again once the text has changed. */
const piece = (name: string, ...words: (Node | string)[]) =>
  h('span.crawl-piece', { 'data-name': name }, words);

function pieces(data: InfoData): HTMLElement[] {
  const markets = (data.markets ?? []).map((market) =>
    piece(
      market.name,
      `${market.name.toUpperCase()} `,
      h('b', marketPrice(market)),
      ' ',
      changeMark(market),
      ' '.repeat(6),
    ),
  );
  const rates = rateItems(data.rates).map((item) => piece(item.money.code, rateMark(item), ' '.repeat(4)));
  rates[0]?.prepend(`1 ${data.rates?.base} = `);
  const gold = tolaItems(data.rates, goldOf(data)).join('  ·  ');
  return [...markets, ...rates, ...(gold ? [piece(GOLD, `${GOLD} `, h('b', gold), ' '.repeat(6))] : [])];
}

interface Crawl extends Panel {
  /** The mode has another size. */
  fit(): void;
}

export function crawl(data: InfoData): Crawl {
  const words = h('div.crawl-words');
  const element = h('div.info-crawl', words);
  let animation: Animation | undefined;
  let madeOf = '';
  /** Pixels from one beginning to the next. */
  let way = 0;

  /** How much of its way the line has gone. */
  const gone = () => animation?.effect?.getComputedTiming().progress ?? 0;

  /** Goes on from so many pixels on its way; from where it is when nothing is said. */
  function run(from?: number): void {
    const width = element.clientWidth;
    const length = words.offsetWidth;
    if (!width || !length) return;
    way = width + length;
    const letters = words.textContent?.length ?? 0;
    const duration = Math.max(SHORTEST_MS, (letters / LETTERS_A_SECOND) * 1000);
    const start = (from === undefined ? gone() : from / way) * duration;
    const before = animation;
    animation = words.animate(
      { transform: [`translateX(${width}px)`, `translateX(${-length}px)`] },
      { duration, iterations: Number.POSITIVE_INFINITY },
    );
    animation.startTime = Number(document.timeline.currentTime) - start;
    before?.cancel();
  }

  const all = () => [...words.children] as HTMLElement[];

  function refill(): void {
    const from = gone() * way;
    // What the viewer reads stays where it is, also when something before it has become longer.
    const edge = from - element.clientWidth;
    const read = all().find(({ offsetLeft, offsetWidth }) => offsetLeft + offsetWidth > edge);
    const place = read?.offsetLeft ?? 0;
    words.replaceChildren(...pieces(data));
    const same = all().find(({ dataset }) => dataset.name === read?.dataset.name);
    run(Math.max(0, from + (same ? same.offsetLeft - place : 0)));
  }

  return {
    element,
    update() {
      const key = JSON.stringify([data.markets, data.rates?.base, goldOf(data)]);
      if (key === madeOf) return;
      madeOf = key;
      refill();
    },
    fit: () => run(),
  };
}
