// The public traffic cameras near the viewer.
import { CONFIG } from '../../../config.ts';
import { km } from '../../frame/earth.ts';
import { addressPlace, get } from '../../frame/outside.ts';

/** A view of Ontario's highway cameras, or a picture of another service by its address. */
export type CameraRow =
  | readonly [view: number, latitude: number, longitude: number, label: string]
  | readonly [picture: string, latitude: number, longitude: number, label: string, source: string];

export interface Camera {
  picture: string;
  /** Where it stands, and which way it looks. */
  label: string;
  /** Whose picture it is; may be empty. */
  credit: string;
}

/** Tried in turn. */
const RADII_KM = [50, 75, 100] as const;
const MOST = 40;
/** A shorter list is no list of cameras. */
const FEWEST_ROWS = 100;

const CREDITS: Readonly<Record<string, string>> = {
  tfl: 'Powered by TfL Open Data',
  fi: `Fintraffic / ${CONFIG.finnishRoads}, CC BY 4.0`,
};

export const shown = ([view, , , label, source = '']: CameraRow): Camera =>
  typeof view === 'number'
    ? { picture: `${CONFIG.ontarioCameras}/map/Cctv/${view}`, label, credit: 'Ontario 511' }
    : { picture: view, label, credit: CREDITS[source] ?? '' };

/** The nearest first; none when there is no camera within the widest radius. */
export function near(rows: readonly CameraRow[], latitude: number, longitude: number): Camera[] {
  const byDistance = rows
    .map((row) => ({ row, away: km(latitude, longitude, row[1], row[2]) }))
    .sort((one, other) => one.away - other.away);
  const nearest = byDistance[0]?.away ?? Number.POSITIVE_INFINITY;
  const radius = RADII_KM.find((radius) => nearest <= radius);
  if (!radius) return [];
  return byDistance
    .slice(0, MOST)
    .filter(({ away }) => away <= radius)
    .map(({ row }) => shown(row));
}

/** The first list that can be had from a source's addresses. */
async function load(...addresses: string[]): Promise<CameraRow[]> {
  for (const address of addresses) {
    const rows = await get<CameraRow[]>(address, true).catch(() => undefined);
    if (Array.isArray(rows) && rows.length > FEWEST_ROWS) return rows;
  }
  return [];
}

/** Kept as long as the window lives. */
let rows: CameraRow[] | undefined;

async function allRows(): Promise<CameraRow[]> {
  const lists = await Promise.all([
    // Made anew every morning; the copy that came with the program takes its place.
    load(`${CONFIG.downloadsServer}/build/results/on511-daily/cameras.json`, 'shared/on511-cameras.json'),
    load('shared/world-cameras.json'),
  ]);
  return lists.flat();
}

/**
 * The cameras near the viewer. Nothing when Toronto's may stay: in Canada, and where the place can't be had. An
 * empty list when there is no camera to show.
 */
export async function nearby(): Promise<Camera[] | undefined> {
  try {
    const { latitude, longitude, countryCode } = await addressPlace();
    rows ??= await allRows();
    const cameras = near(rows, latitude, longitude);
    return cameras.length || !['', 'CA'].includes(countryCode.toUpperCase()) ? cameras : undefined;
  } catch {
    return undefined;
  }
}
