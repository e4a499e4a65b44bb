// The viewer's azan settings and place, as they are kept in the store.
import { addressPlace } from '../frame/outside.ts';
import { get, set as keep } from '../frame/store.ts';
import { listeners } from '../frame/util.ts';
import { type AzanSettings, DEFAULTS, type ModeId, type Place } from './prayer.ts';
import type { PrayerId } from './times.ts';

const keyOf = (field: keyof AzanSettings) => `quran.azan.${field}`;

const changed = listeners();
/** Hears of every change of a setting, of the place and of the list of recordings. */
export const onChange = changed.add;
/** For the azan's own modules. */
export const tellChange = changed.tell;

function keptPlace(): Place | null {
  const place = get<Partial<Place>>(keyOf('place'), {});
  return Number.isFinite(place.latitude) && Number.isFinite(place.longitude) ? (place as Place) : null;
}

/** As they are now: each call reads them anew. */
export function settings(): AzanSettings {
  const read = <Field extends keyof AzanSettings>(field: Field) => get(keyOf(field), DEFAULTS[field]);
  return {
    modes: read('modes'),
    voiceId: read('voiceId'),
    fajrVoiceId: read('fajrVoiceId'),
    volume: read('volume'),
    reminder: read('reminder'),
    quietFrom: read('quietFrom'),
    quietTo: read('quietTo'),
    method: get<AzanSettings['method']>(keyOf('method')) ?? null,
    asr: read('asr'),
    hijriAdjust: read('hijriAdjust'),
    place: keptPlace(),
  };
}

export function set<Field extends keyof AzanSettings>(field: Field, value: AzanSettings[Field]): void {
  keep(keyOf(field), value);
  changed.tell();
}

export function setMode(prayer: PrayerId, mode: ModeId): void {
  set('modes', { ...settings().modes, [prayer]: mode });
}

let lookUp: Promise<void> | undefined;

async function findPlace(): Promise<void> {
  try {
    const { latitude, longitude, city, countryCode } = await addressPlace();
    if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return;
    set('place', { latitude, longitude, city, country: countryCode });
  } catch {
    // The place that is known stays.
  } finally {
    lookUp = undefined;
  }
}

/**
 * Looks up where the viewer is, when that isn't known or when it is to be looked up again. Never fails, and is done
 * when the look-up has ended, whatever it brought. There is only one at a time.
 */
export function refreshPlace(again = false): Promise<void> {
  if (!again && settings().place) return Promise.resolve();
  lookUp ??= findPlace();
  return lookUp;
}
