// The official weather warnings in force at the viewer's place, in English. Canada and the United States have them.
import { CONFIG } from '../../../config.ts';
import { get } from '../../frame/outside.ts';
import type { Place } from '../../prayer/prayer.ts';

/** How far a place reaches, in degrees. */
const REACH = 0.05;
/** The service gives some titles under one name, some under another: the first that isn't blank counts. */
const TITLES = ['alert_name_en', 'alert_short_name_en', 'headline_en', 'title_en', 'name_en'];

interface Reply {
  features?: readonly { properties?: Readonly<Record<string, unknown>> }[];
}

/**
 * A missing value becomes '' and not the word "undefined", so the filters for blanks can drop it.
 */
const textOf = (value: unknown) => (value === undefined || value === null ? '' : String(value).trim());
const propertiesOf = ({ features }: Reply) => (features ?? []).map(({ properties = {} }) => properties);
/**
 * A set keeps the place of the first of equal titles, so the order of the input decides where a
 * repeated one stands.
 */
const distinct = (titles: readonly string[]) => [...new Set(titles)].filter(Boolean);

/** Warnings come first. */
export function parseCanada(reply: Reply): string[] {
  // An alert is dropped when either its type or its status contains "ended".
  const alerts = propertiesOf(reply)
    .map((alert) => ({
      title: TITLES.map((name) => textOf(alert[name])).find(Boolean) ?? '',
      type: textOf(alert.alert_type).toLowerCase(),
      status: textOf(alert.status_en).toLowerCase(),
    }))
    .filter(({ type, status }) => !`${type} ${status}`.includes('ended'));
  // The first letter is raised before `distinct` compares, so "fog advisory" and "Fog advisory"
  // become one. A title found in both groups stays among the warnings.
  const titles = (areWarnings: boolean) =>
    alerts
      .filter(({ type }) => type.includes('warning') === areWarnings)
      .map(({ title }) => title.charAt(0).toUpperCase() + title.slice(1));
  return distinct([...titles(true), ...titles(false)]);
}

async function inCanada({ latitude, longitude }: Place): Promise<string[]> {
  // West, south, east, north: longitude goes before latitude. For 43.65, -79.38 the query holds
  // "-79.430,43.600,-79.330,43.700".
  const box = [longitude - REACH, latitude - REACH, longitude + REACH, latitude + REACH];
  const query = new URLSearchParams({
    f: 'json',
    limit: '20',
    bbox: box.map((degrees) => degrees.toFixed(3)).join(),
  });
  return parseCanada(await get(`${CONFIG.canadaAlerts}/collections/weather-alerts/items?${query}`, true));
}

async function inTheStates({ latitude, longitude }: Place): Promise<string[]> {
  const query = new URLSearchParams({ point: `${latitude.toFixed(4)},${longitude.toFixed(4)}` });
  const reply = await get<Reply>(`${CONFIG.statesAlerts}/alerts/active?${query}`, true);
  return distinct(propertiesOf(reply).map(({ event }) => textOf(event)));
}

const SERVICES: Readonly<Record<string, (place: Place) => Promise<string[]>>> = {
  CA: inCanada,
  US: inTheStates,
};

/**
 * An empty list means no alerts, no place or a country without a service. A failed request isn't
 * caught here: it rejects, and the caller has to deal with it.
 */
export async function alerts(place: Place | null | undefined): Promise<string[]> {
  const service = place ? SERVICES[place.country.toUpperCase()] : undefined;
  return place && service ? service(place) : [];
}
