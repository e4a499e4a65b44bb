// What a card or an ad break shows, worked out before anything is on the screen.
import { CONFIG } from '../../config.ts';
import type { Sponsor } from './sponsors.ts';

export const BREAK_MS = 60_000;
export const PICTURE_MS = 20_000;
/** The most entries in a break. */
export const POD_SIZE = 2;
export const PROMO_ID = 'promo';
/** A sponsor's video whose length is not given. */
const USUAL_VIDEO_MS = 30_000;

const MEDIA = `${CONFIG.downloadsServer}/media/`;
const MONTAGES = [1, 2, 3, 4, 5].map((number) => [`plc-montage-${number}.mp4`, 20] as const);
const OWN_ADS = [
  ['plc-ad-1.mp4', 30],
  ['plc-ad-2.mp4', 44],
  ['plc-ad-3.mp4', 60],
] as const;

type Promo = readonly [file: string, seconds: number];

/** Two montages, then an ad, and so on, until every one had its share. */
export const promos: readonly Promo[] = Array.from({ length: 45 }, (_, turn) => {
  const ads = Math.floor(turn / 3);
  const list: readonly Promo[] = turn % 3 === 2 ? OWN_ADS : MONTAGES;
  return list[(turn % 3 === 2 ? ads : turn - ads) % list.length] as Promo;
});

export const isPromo = (entry: Sponsor) => entry.id.startsWith(PROMO_ID);
export const videoMs = (entry: Sponsor) => entry.videoSecs * 1000 || USUAL_VIDEO_MS;

export function promoEntry(turn: number): Sponsor {
  const [file, videoSecs] = promos[turn % promos.length] as Promo;
  return {
    id: `${PROMO_ID}:${turn}`,
    name: '',
    line: '',
    contact: '',
    start: '',
    end: '',
    active: true,
    image: '',
    video: MEDIA + file,
    website: '',
    popupVideo: true,
    videoSecs,
  };
}

/**
 * A break of at most a minute: a sponsor's booked video when one is due, else a promo and the pictures that
 * still fit behind it.
 */
export function planBreak(
  sponsors: readonly Sponsor[],
  isVideoDue: boolean,
  nextPromo: () => Sponsor,
): Sponsor[] {
  const staying: Sponsor[] = [];
  let total = 0;
  let canPlay = isVideoDue;
  for (const sponsor of sponsors) {
    const isVideo =
      canPlay && sponsor.popupVideo && sponsor.video !== '' && sponsor.videoSecs * 1000 <= BREAK_MS - total;
    const takes = isVideo ? videoMs(sponsor) : PICTURE_MS;
    if (staying.length && total + takes > BREAK_MS) continue;
    staying.push(sponsor);
    total += takes;
    if (isVideo) canPlay = false;
  }
  if (isVideoDue && !canPlay) return staying;
  const promo = nextPromo();
  const room = Math.floor((BREAK_MS - promo.videoSecs * 1000) / PICTURE_MS);
  const pictures = staying.filter(({ popupVideo }) => !popupVideo);
  return [promo, ...pictures.slice(0, Math.min(room, POD_SIZE - 1))];
}
