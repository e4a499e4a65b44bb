// Requests to the services outside, and what they tell of where the viewer's connection is.
import { readText } from '../../body.ts';
import { CONFIG } from '../../config.ts';

/** Nobody waits longer for a service. */
const LIMIT_MS = 10_000;
/** Warnings for a whole country have the outlines of all its regions. */
const MOST_BYTES = 20_000_000;

/** The answer of a service: its text, or what its JSON says. Fails when it refuses or is silent for too long. */
export async function get(url: string, json?: false): Promise<string>;
export async function get<Value>(url: string, json: true): Promise<Value>;
export async function get(url: string, json = false): Promise<unknown> {
  const answer = await fetch(url, { cache: 'no-store', signal: AbortSignal.timeout(LIMIT_MS) });
  if (!answer.ok) throw new Error(`HTTP ${answer.status}`);
  const text = await readText(answer, MOST_BYTES);
  return json ? JSON.parse(text) : text;
}

/**
 * Asks the maker's server, as the engine itself doesn't notice when a cable's connection is away. Any answer within so
 * many milliseconds will do.
 */
export const isConnected = (ms: number): Promise<boolean> =>
  fetch(CONFIG.tvHost, { method: 'HEAD', cache: 'no-store', signal: AbortSignal.timeout(ms) }).then(
    () => true,
    () => false,
  );

/** What an internet address gives away of a place. Texts that the service leaves out are empty. */
export interface AddressPlace {
  latitude: number;
  longitude: number;
  city: string;
  region: string;
  country: string;
  /** Two letters, as the service writes them. */
  countryCode: string;
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
/** Some services write numbers as text. Nothing is no zero. */
const numberOf = (value: unknown) =>
  typeof value === 'number' || textOf(value).trim() ? Number(value) : Number.NaN;

/** Reads the service's answer. Without a position its numbers are NaN. */
export function readPlace(answer: unknown): AddressPlace {
  const fields = Object(answer) as Record<string, unknown>;
  return {
    latitude: numberOf(fields.latitude),
    longitude: numberOf(fields.longitude),
    city: textOf(fields.city),
    region: textOf(fields.region),
    country: textOf(fields.country),
    countryCode: textOf(fields.country_code),
  };
}

/** Asks anew at each call; whoever needs the place for longer keeps it. */
export const addressPlace = async (): Promise<AddressPlace> => readPlace(await get(CONFIG.geolocation, true));
