// What the stand-in answers: one small service for each server outside.
import { cloudProject } from './cloud.ts';
import { RADIO } from './radio/service.ts';
import type { Service } from './server.ts';
import { TELEVISION } from './tv/service.ts';
import { alerts } from './world/alerts.ts';
import { assistant } from './world/assistant.ts';
import { azan } from './world/azan.ts';
import { cameras } from './world/cameras.ts';
import { markets, rates } from './world/money.ts';
import { news } from './world/news.ts';
import { place } from './world/place.ts';
import { recitations, translations } from './world/quran.ts';
import { roads } from './world/roads.ts';
import { sites } from './world/sites.ts';
import { weather } from './world/weather.ts';

/** The app store's list of apps. */
const store: Service = ({ service, path }) => {
  // Answering undefined hands the request to the next service in the list; when none takes it, the
  // server sends a 404.
  if (service !== 'store' || path !== '/apps.json') return undefined;
  return { body: { apps: [{ id: 'parlune-dudav-pc', version: '1.0.0', links: {} }] } };
};

const WORLD: readonly Service[] = [
  place,
  weather,
  alerts,
  rates,
  markets,
  news,
  roads,
  azan,
  recitations,
  translations,
  sites,
  cameras,
  assistant,
];

export const SERVICES: readonly Service[] = [
  ...TELEVISION,
  ...RADIO,
  store,
  ...WORLD,
  cloudProject().service,
];
