// What the information mode's panels show, kept fresh as long as the mode is there.
import { MINUTE } from '../frame/util.ts';
import { refreshPlace, settings } from '../prayer/settings.ts';
import { type Market, markets } from './money/markets.ts';
import { type Rates, rates } from './money/rates.ts';
import { headlines, type Story } from './news/headlines.ts';
import { poll } from './poll.ts';
import { alerts } from './weather/alerts.ts';
import { type Forecast, forecast, nearby, type TownWeather } from './weather/forecast.ts';

export interface InfoData {
  forecast?: Forecast;
  rates?: Rates;
  markets?: readonly Market[];
  stories?: readonly Story[];
  /** The weather in the towns around. */
  nearby: readonly TownWeather[];
  /** The official weather warnings in force. */
  alerts: readonly string[];
  /** Seconds since the mode was built. */
  sec: number;
}

/** An ounce's price in US dollars. */
export const goldOf = ({ markets }: InfoData): number | undefined =>
  markets?.find(({ name }) => name.startsWith('Gold'))?.price;

/** Fills the record from now on and tells of each value that has come; returns what ends it. */
export function loadInfo(data: InfoData, changed: () => void): () => void {
  // What was loaded before may be of another place.
  delete data.forecast;
  delete data.rates;
  data.nearby = [];
  data.alerts = [];
  const stops: (() => void)[] = [];
  let isOver = false;

  function keep<Field extends keyof InfoData>(
    field: Field,
    minutes: number,
    load: () => Promise<InfoData[Field]>,
  ): void {
    const receive = (value: InfoData[Field]) => {
      data[field] = value;
      changed();
    };
    stops.push(poll(load, minutes * MINUTE, receive));
  }

  keep('markets', 5, markets);
  keep('stories', 15, headlines);
  void refreshPlace().then(() => {
    if (isOver) return;
    // Read anew for each load: the viewer may set another place at any time.
    const place = () => settings().place;
    keep('forecast', 30, () => forecast(place()));
    keep('rates', 60, () => rates(place()?.country));
    keep('nearby', 30, () => nearby(place()));
    // That there is no warning any more is news as well, and must not be passed over like an empty list.
    const warnings = async () => (place() ? { titles: await alerts(place()) } : undefined);
    stops.push(
      poll(warnings, 15 * MINUTE, ({ titles }) => {
        data.alerts = titles;
        changed();
      }),
    );
    changed();
  });
  return () => {
    isOver = true;
    for (const stop of stops) stop();
  };
}
