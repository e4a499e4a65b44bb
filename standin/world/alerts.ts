// Official weather warnings, of Canada's service and of the United States'. On some days there are none.
import type { Service } from '../server.ts';
import { chanceOf } from '../tv/chance.ts';

const DAY_MS = 24 * 3_600_000;

/**
 * Each entry goes out as the properties of one feature, under the field names of its own service,
 * so the two lists can't be swapped.
 */
const CANADA = [
  { alert_name_en: 'special weather statement', alert_type: 'statement', status_en: 'issued' },
  { alert_name_en: 'wind warning', alert_type: 'warning', status_en: 'continued' },
  { alert_name_en: 'fog advisory', alert_type: 'advisory', status_en: 'ended' },
];
const STATES = [{ event: 'Wind Advisory' }, { event: 'Small Craft Advisory' }, { event: 'Wind Advisory' }];

export const alerts: Service = ({ service, path }) => {
  if (service !== 'alerts') return undefined;
  const isCanada = path === '/collections/weather-alerts/items';
  if (!isCanada && path !== '/alerts/active') return undefined;
  // The key holds just the number of the UTC day, so both countries share one outcome and it can
  // change only at midnight UTC.
  const areThere = chanceOf(`alerts ${Math.floor(Date.now() / DAY_MS)}`).percent(50);
  // On a day without warnings the list is empty, yet the answer is still a whole
  // FeatureCollection.
  const all = areThere ? (isCanada ? CANADA : STATES) : [];
  return { body: { type: 'FeatureCollection', features: all.map((properties) => ({ properties })) } };
};
