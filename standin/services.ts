// What the stand-in answers: one small service for each server outside.
import { cloudProject } from './cloud.ts';
import type { Service } from './server.ts';
import { TELEVISION } from './tv/service.ts';
import { place } from './world/place.ts';
import { roads } from './world/roads.ts';

/** The app store's list of apps. */
const store: Service = ({ service, path }) => {
  if (service !== 'store' || path !== '/apps.json') return undefined;
  return { body: { apps: [{ id: 'parlune-dudav-pc', version: '1.0.0', links: {} }] } };
};

export const SERVICES: readonly Service[] = [...TELEVISION, store, place, roads, cloudProject().service];
