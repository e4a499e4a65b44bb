// What a traffic camera sees: a road that stays as it is, under the light of the hour, with other cars each minute.
import { type Chance, chanceOf } from '../tv/chance.ts';

const WIDTH = 480;
const HEIGHT = 270;
const HORIZON = 78;
/** How high the camera hangs over the road, and how wide it sees, in metres and pixels. */
const CAMERA_HEIGHT = 9;
/**
 * Pixels for a metre at a distance of one metre; at 100 m a metre is 3 pixels wide.
 */
const FOCUS = 300;
const LANE = 3.7;
/**
 * At 13 m the road lies at 78 + 9 * 300 / 13, about 286, which is below the picture's 270 rows, so
 * its near end is never seen.
 */
const NEAR = 13;
/**
 * At 900 m the road is 3 pixels below the horizon, close enough to seem to reach it.
 */
const FAR = 900;

/**
 * The colours go into the SVG as they are, and lamps, from 0 to 1, is used directly as an opacity.
 */
interface Light {
  sky: readonly [top: string, low: string];
  ground: string;
  road: string;
  hills: string;
  /** How far the lamps and windows are lit. */
  lamps: number;
}

const LIGHTS = {
  day: {
    sky: ['#7fb0dc', '#dbe8f2'],
    ground: '#7f9764',
    road: '#6d7178',
    hills: '#8ba0ae',
    lamps: 0,
  },
  grey: {
    sky: ['#9aa5b1', '#ccd2d8'],
    ground: '#74836a',
    road: '#5b5f66',
    hills: '#95a0aa',
    lamps: 0.25,
  },
  dusk: {
    sky: ['#3b4874', '#e69b76'],
    ground: '#414b42',
    road: '#3e414c',
    hills: '#4f4f6d',
    lamps: 0.8,
  },
  night: { sky: ['#0b1226', '#26324f'], ground: '#171f26', road: '#262a34', hills: '#151d33', lamps: 1 },
} satisfies Record<string, Light>;

/**
 * Night is tested first, so dusk is left with 6:00 to 7:59 and 18:00 to 20:59. Grey skies change
 * only the hours between.
 */
function lightOf(hour: number, isGrey: boolean): Light {
  if (hour < 6 || hour >= 21) return LIGHTS.night;
  if (hour < 8 || hour >= 18) return LIGHTS.dusk;
  return isGrey ? LIGHTS.grey : LIGHTS.day;
}

/**
 * All of this is drawn from the camera's number alone, so it holds from one picture to the next.
 * Lengths are in metres and become pixels in project.
 */
interface Road {
  /** To each side. */
  lanes: number;
  /** Metres to the side at a distance of 100 m. */
  bend: number;
  /** Where the camera hangs, in metres from the middle. */
  camera: number;
  surroundings: 'town' | 'trees' | 'water';
  hasBridge: boolean;
}

const fixed = (number: number) => number.toFixed(1);

/** Where a point of the ground is in the picture, and how many pixels a metre has there. */
function project({ bend, camera }: Road, side: number, distance: number) {
  // The distance must be above zero. At 100 m the scale is 3 and y is 78 + 27 = 105, and a bend of
  // 6 shifts the point by 18 pixels. The shift in metres grows with the square of the distance: 24
  // m at 200 m.
  const scale = FOCUS / distance;
  return {
    x: WIDTH / 2 + (side - camera + bend * (distance / 100) ** 2) * scale,
    y: HORIZON + CAMERA_HEIGHT * scale,
    scale,
  };
}

/** Distances that lie close together near the camera. */
const steps = Array.from({ length: 22 }, (_, step) => NEAR * (FAR / NEAR) ** (step / 21));

/** A band along the road between two distances from its middle. */
function band(
  road: Road,
  from: number,
  to: number,
  fill: string,
  distances: readonly number[] = steps,
): string {
  const point = (side: number) => (distance: number) => {
    const { x, y } = project(road, side, distance);
    return `${fixed(x)} ${fixed(y)}`;
  };
  // Out along one edge and back along the other. Without the reversal the outline would cross
  // itself.
  const points = [...distances.map(point(from)), ...distances.map(point(to)).reverse()];
  return `<path d="M${points.join('L')}z" fill="${fill}"/>`;
}

function marks(road: Road, side: number): string {
  const dashes: string[] = [];
  // Dashes of 4 m with gaps of 8 m. Two distances are enough for each, as the road hardly bends
  // over so short a piece.
  for (let from = NEAR; from < 260; from += 12)
    dashes.push(band(road, side - 0.09, side + 0.09, '#e8ebee', [from, from + 4]));
  return dashes.join('');
}

const PAINTS = ['#e9ebee', '#c3c8ce', '#2a2d33', '#5a6068', '#8e1f24', '#264a7d', '#b8b1a2', '#3f5a49'];

/** A car, a van or a lorry, seen from behind or from the front. */
function vehicle(road: Road, lane: number, distance: number, lamps: number, chance: Chance): string {
  // A negative lane is left of the middle, where traffic comes towards the camera and shows white
  // lamps instead of red ones.
  const isComing = lane < 0;
  const { x, y, scale } = project(road, lane, distance);
  // Draws are taken from one sequence, so their order matters: a new one in between changes what
  // follows, for this vehicle and for those after it.
  const isLorry = chance.percent(12);
  const width = isLorry ? 2.5 : 1.85;
  const height = isLorry ? 3.5 : chance.percent(35) ? 1.75 : 1.45;
  const paint = isLorry ? chance.pick(['#dfe3e8', '#a9b2bb', '#31507c']) : chance.pick(PAINTS);
  const glass = lamps > 0.5 ? '#0e141f' : '#39434f';
  // Shapes are in metres, with the ground at 0 and up being negative. The car's body reaches 1.05
  // m and the cabin the full height, so the last slope runs down by height - 1.05: 0.4 for 1.45,
  // 0.7 for 1.75.
  const body = isLorry
    ? `<path d="M-1.25-3.5h2.5V-.5h-2.5z" fill="${paint}"/><path d="M-1.15-3.4h2.3v2.2h-2.3z" fill="#000" opacity=".12"/>`
    : `<path d="M-.92-.25V-.8q.02-.2.2-.25L-.5-${height}q.5-.09 1 0l.22 ${fixed(height - 1.05)}q.18.05.2.25v.55z" fill="${paint}"/><path d="M-.62-.98-.45-${(height - 0.12).toFixed(2)}h.9L.62-.98z" fill="${glass}"/>`;
  const [lamp, glow] = isComing ? ['#fff8e0', '#ffe9b0'] : ['#ff3b30', '#ff2a20'];
  const part = isLorry ? 1.05 : 0.72;
  // The lamps are there by day too, but their halo and its reflection on the road need more than
  // 0.2. The names front and rear must match the gradients that drawRoad defines.
  const light = [-part, part].map(
    (side) =>
      `<ellipse cx="${side}" cy="-.68" rx=".17" ry=".1" fill="${lamp}"/>${
        lamps > 0.2
          ? `<circle cx="${side}" cy="-.68" r="${isComing ? 1.5 : 0.95}" fill="url(#${isComing ? 'front' : 'rear'})" opacity="${lamps}"/><ellipse cx="${side}" cy="1" rx=".3" ry="1.5" fill="${glow}" opacity="${0.16 * lamps}"/>`
          : ''
      }`,
  );
  // The right wheel starts 0.35 m inside the edge and is 0.3 m wide, so it ends 0.05 m short of
  // it, just as the left one does.
  const wheels = `<path d="M-${width / 2 - 0.05}-.35h.3V0h-.3zM${width / 2 - 0.35}-.35h.3V0h-.3z" fill="#0c0d10"/>`;
  const shadow = `<ellipse cy="-.02" rx="${width * 0.62}" ry=".26" fill="#000" opacity=".42"/>`;
  return `<g transform="translate(${fixed(x)} ${fixed(y)}) scale(${scale.toFixed(2)})">${shadow}${wheels}${body}${light.join('')}</g>`;
}

function traffic(road: Road, lamps: number, chance: Chance): string {
  const all: { lane: number; distance: number }[] = [];
  // Drawn once for the whole picture, so a minute is busy or quiet in all lanes alike. It is also
  // the smallest gap between two vehicles in a lane.
  const density = 12 + chance.below(26);
  for (let lane = 0; lane < road.lanes; lane += 1) {
    for (const way of [-1, 1]) {
      let distance = 17 + chance.below(30);
      while (distance < 320) {
        // The middle of the lane, counted from the 1.6 m that half the median takes: 3.45 m for
        // the first lane and 7.15 m for the second, negative for oncoming traffic.
        all.push({ lane: way * (1.6 + (lane + 0.5) * LANE), distance });
        distance += density + chance.below(45);
      }
    }
  }
  // SVG paints in order, so the farthest must come first for nearer vehicles to cover it.
  all.sort((one, other) => other.distance - one.distance);
  return all.map(({ lane, distance }) => vehicle(road, lane, distance, lamps, chance)).join('');
}

/** What stands along the horizon. */
function backdrop({ surroundings }: Road, light: Light, chance: Chance): string {
  if (surroundings === 'town') {
    return Array.from({ length: 26 }, (_, place) => {
      // The last house starts at 25 * 19 - 8 = 467 and is at least 13 wide, so the row reaches the
      // right edge at 480.
      const [x, width] = [place * 19 - 8, 13 + chance.below(12)];
      // One house in four may rise much higher than its neighbours, which breaks up the skyline.
      const top = HORIZON - 10 - chance.below(place % 4 ? 22 : 52);
      // Three columns of four windows. The last column ends 12.5 pixels from the left wall, which
      // still fits the narrowest house of 13.
      const windows = Array.from({ length: 12 }, (_, row) => {
        // The lamps set the odds: none lit by day, 45 percent at night.
        const isLit = chance.percent(45 * light.lamps);
        return isLit ? `M${x + 2.5 + (row % 3) * 4} ${top + 4 + Math.floor(row / 3) * 6}h2v2.6h-2z` : '';
      });
      return `<path d="M${x} ${top}h${width}V${HORIZON + 2}h-${width}z" fill="${light.hills}" opacity="${0.6 + 0.1 * (place % 4)}"/><path d="${windows.join('')}" fill="#ffd98a" opacity=".8"/>`;
    }).join('');
  }
  const far = `<path d="M0 ${HORIZON + 2}V${HORIZON - 12}C70 ${HORIZON - 30} 130 ${HORIZON - 4} 210 ${HORIZON - 16}S370 ${HORIZON - 34} ${WIDTH} ${HORIZON - 10}V${HORIZON + 2}z" fill="${light.hills}"/>`;
  if (surroundings === 'water')
    return `${far}<path d="M0 ${HORIZON}h${WIDTH}v26H0z" fill="${light.sky[1]}" opacity=".55"/>`;
  return far;
}

/** Trees or lamps beside the road, the farthest first. */
function roadside(road: Road, light: Light, chance: Chance): string {
  // For two lanes to each side this is 1.6 + 7.4 + 3 = 12 m, and trees start 4 m beyond it.
  const edge = 1.6 + road.lanes * LANE + 3;
  const trees = Array.from({ length: 34 }, (_, place) => {
    const side = (edge + 4 + chance.below(24)) * (place % 2 ? 1 : -1);
    return { side, distance: 40 + chance.below(380), height: 5 + chance.below(6) };
  }).sort((one, other) => other.distance - one.distance);
  const drawn = trees.map(({ side, distance, height }) => {
    const { x, y, scale } = project(road, side, distance);
    // The crown takes the light's ground colour, which is why drawRoad passes in a changed light
    // when it snows.
    return `<g transform="translate(${fixed(x)} ${fixed(y)}) scale(${scale.toFixed(2)})" fill="${light.ground}"><path d="M-.2 0h.4v-${height / 2}h-.4z" fill="#2c2620"/><ellipse cy="-${height * 0.65}" rx="${height * 0.34}" ry="${height * 0.42}"/><ellipse cx=".8" cy="-${height * 0.55}" rx="${height * 0.26}" ry="${height * 0.32}" fill="#000" opacity=".22"/></g>`;
  });
  return road.surroundings === 'trees' ? drawn.join('') : '';
}

function lamps(road: Road, light: Light): string {
  const poles: string[] = [];
  // From far to near, so that nearer poles cover farther ones. The nearest stands at 26 m.
  for (let distance = 250; distance > 24; distance -= 32) {
    const { x, y, scale } = project(road, 0, distance);
    const glow = [-2.4, 2.4].map(
      (side) => `<circle cx="${side}" cy="-9.8" r="3.4" fill="url(#lamp)" opacity="${light.lamps}"/>`,
    );
    poles.push(
      `<g transform="translate(${fixed(x)} ${fixed(y)}) scale(${scale.toFixed(2)})"><path d="M-.09 0h.18v-10h-.18zM-2.6-10.1h5.2v.16h-5.2z" fill="#22262e"/>${light.lamps ? glow.join('') : ''}</g>`,
    );
  }
  return poles.join('');
}

/** A bridge over the road, with a sign on it. */
function bridge(road: Road, light: Light): string {
  if (!road.hasBridge) return '';
  const { x, y, scale } = project(road, 0, 110);
  // From here on in pixels. At 110 m a metre is about 2.7, so with two lanes the outer piers stand
  // some 35 pixels from the middle.
  const edge = (2.4 + road.lanes * LANE + 3) * scale;
  // The deck's top is 12.5 m over the road, higher than the camera's 9 m, and so lies above the
  // horizon.
  const [top, deck] = [y - 12.5 * scale, 1.8 * scale];
  const piers = [x - edge, x - 2, x + edge].map((side) => `M${fixed(side)} ${fixed(top)}h4V${fixed(y)}h-4z`);
  const sign = `translate(${fixed(x + edge / 3)} ${fixed(top - 3)})`;
  return `<path d="${piers.join('')}M0 ${fixed(top)}h${WIDTH}v${fixed(deck)}H0z" fill="${light.road}"/><path d="M0 ${fixed(top - 2)}h${WIDTH}v1.4H0zM0 ${fixed(top + deck)}h${WIDTH}v1.4H0z" opacity=".4"/><g transform="${sign}" stroke="#e9f2ec"><path d="M0 0h46v13H0z" fill="#12653f" stroke-width=".8"/><path d="M5 4.4h32M5 8.8h22" stroke-width="1.6"/></g>`;
}

function weather(kind: Weather, chance: Chance): string {
  if (kind === 'dry') return '';
  const isSnow = kind === 'snow';
  // Both fall to the left. Rain drops six times as far as it drifts and snow twice, so rain gives
  // long steep strokes and snow short slanted ones.
  const falling = Array.from({ length: isSnow ? 150 : 110 }, () => {
    const [x, y, size] = [chance.below(WIDTH), chance.below(HEIGHT), 1 + chance.below(3)];
    return isSnow ? `M${x} ${y}l-${size} ${size * 2}` : `M${x} ${y}l-${size} ${size * 6}`;
  });
  return `<path d="${falling.join('')}" stroke="#fff" stroke-width="${isSnow ? 1.5 : 0.6}" stroke-linecap="round" opacity="${isSnow ? 0.7 : 0.4}"/>`;
}

type Weather = 'dry' | 'rain' | 'snow';

/**
 * The id is what fill="url(#…)" refers to in vehicle and lamps. A changed id leaves those circles
 * without their gradient.
 */
const glow = (id: string, colour: string) =>
  `<radialGradient id="${id}"><stop stop-color="${colour}" stop-opacity=".9"/><stop offset=".3" stop-color="${colour}" stop-opacity=".35"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>`;

const two = (number: number) => String(number).padStart(2, '0');

/** The camera's picture at a moment, as an SVG. */
export function drawRoad(camera: string, moment: Date): string {
  // Three keys keep things apart: the camera for what never moves, the day for the weather, and
  // camera with minute for traffic and falling drops. A draw taken from the wrong one would make
  // the road itself change.
  const chance = chanceOf(camera);
  const road: Road = {
    lanes: 2 + chance.below(3),
    bend: chance.below(13) - 6,
    camera: chance.below(9) - 4,
    surroundings: chance.pick(['town', 'town', 'trees', 'trees', 'water']),
    hasBridge: chance.percent(35),
  };
  // Local time, both for the caption and for the keys, so the picture turns with the clock that it
  // shows.
  const day = `${moment.getFullYear()}-${two(moment.getMonth() + 1)}-${two(moment.getDate())}`;
  const time = `${two(moment.getHours())}:${two(moment.getMinutes())}`;
  // The camera is not part of this key, so all cameras have the same weather on a day.
  const today = chanceOf(day);
  const isGrey = today.percent(50);
  // December is 11 and 11 % 11 is 0, so it joins January (0) and February (1); November stays at
  // 10.
  const isWinter = moment.getMonth() % 11 < 2;
  // Only a grey day can be wet: half the days, and 60 percent of those, so about three in ten.
  const kind: Weather = isGrey && today.percent(60) ? (isWinter ? 'snow' : 'rain') : 'dry';
  const light = lightOf(moment.getHours(), isGrey);
  const ground = kind === 'snow' ? (light.lamps > 0.5 ? '#5e687c' : '#d5dbe2') : light.ground;
  const now = chanceOf(`${camera} ${day} ${time}`);
  const edge = 1.6 + road.lanes * LANE;
  // The lines between lanes on one side, one fewer than the lanes: for two lanes, a single one at
  // 5.3 m. The drawing below mirrors them for the other side.
  const inside = Array.from({ length: road.lanes - 1 }, (_, lane) => 1.6 + (lane + 1) * LANE);
  // Later parts cover earlier ones, so this runs from back to front: sky, ground, horizon, road,
  // haze, bridge, trees, traffic, lamps, weather and caption. The gradients come first, as the
  // parts refer to them by id. In rain or snow the vehicles get lamps of at least 0.6, even by
  // day.
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">`,
    `<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="${light.sky[0]}"/><stop offset="1" stop-color="${light.sky[1]}"/></linearGradient>`,
    '<linearGradient id="air" x2="0" y2="1"><stop stop-color="#fff" stop-opacity=".34"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient>',
    glow('front', '#fff2c8'),
    glow('rear', '#ff3a2c'),
    glow('lamp', '#ffc873'),
    '</defs>',
    `<path d="M0 0h${WIDTH}v${HORIZON + 2}H0z" fill="url(#sky)"/>`,
    `<path d="M0 ${HORIZON}h${WIDTH}v${HEIGHT}H0z" fill="${ground}"/>`,
    backdrop(road, light, chance),
    band(road, -edge - 2.6, edge + 2.6, light.road),
    band(road, -edge - 0.2, -edge, '#eef0f2'),
    band(road, edge, edge + 0.2, '#eef0f2'),
    ...inside.flatMap((side) => [marks(road, side), marks(road, -side)]),
    band(road, -1.2, 1.2, ground),
    band(road, -0.3, 0.3, '#9aa0a8'),
    // Far away everything pales.
    `<path d="M0 ${HORIZON - 6}h${WIDTH}v46H0z" fill="url(#air)" opacity="${1 - 0.7 * light.lamps}"/>`,
    bridge(road, light),
    roadside(road, { ...light, ground: kind === 'snow' ? '#aab4bd' : light.ground }, chance),
    traffic(road, Math.max(light.lamps, kind === 'dry' ? 0 : 0.6), now),
    lamps(road, light),
    weather(kind, now),
    `<path d="M${WIDTH - 136} ${HEIGHT - 30}h116v18h-116z" opacity=".5"/><text x="${WIDTH - 26}" y="${HEIGHT - 17}" text-anchor="end" font-family="monospace" font-size="11" fill="#fff">${day} ${time}</text>`,
    '</svg>',
  ].join('');
}
