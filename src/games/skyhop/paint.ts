// The materials that change from world to world. Each is made once and shared by all that wears it, so that whatever
// stands in the shaft takes the new colours at once.
import { Color, FrontSide, MeshStandardMaterial } from 'three';
import { lerp } from '../base/numbers.ts';
import { colours, paintTexture } from '../three/shapes.ts';
import { WORLDS, type World } from './worlds.ts';

/**
 * Its keys are the colour names that blend may mix, so a misspelt one fails to compile.
 */
type Paints = (typeof PAINTS)[number];
/**
 * Takes out the fields that are no colours and converts the rest. A new field of a world that is
 * no colour must be named here too, or it is handed to colours.
 */
const PAINTS = WORLDS.map(({ name, floorName, slide, glow, ...palette }) => colours(palette));

/** Light grey stone: blotches, layers, cracks and 420 specks. */
const rockTexture = () =>
  paintTexture(
    256,
    (c) => {
      const chance = Math.random;
      c.fillStyle = '#d9d4cd';
      c.fillRect(0, 0, 256, 256);
      for (let blotch = 0; blotch < 70; blotch += 1) {
        const [x, y, r] = [256 * chance(), 256 * chance(), 12 + 40 * chance()];
        // Both stops have the same tone and differ in alpha only, so the blotch fades out at r
        // without an edge. The square filled below is just big enough to hold it.
        const light = c.createRadialGradient(x, y, 0, x, y, r);
        const tone = chance() < 0.5 ? '255,255,255' : '90,80,80';
        light.addColorStop(0, `rgba(${tone},0.2)`);
        light.addColorStop(1, `rgba(${tone},0)`);
        c.fillStyle = light;
        c.fillRect(x - r, y - r, 2 * r, 2 * r);
      }
      for (let layer = 0; layer < 9; layer += 1) {
        // Each layer falls at random within its own ninth of the height, so that layers never
        // bunch up: layer 2 lies between 56.9 and 85.3.
        let y = (256 * (layer + chance())) / 9;
        // A dark line with a light one 2.5 pixels below it. As the picture is also the bump map,
        // the pair reads as a step in the stone.
        for (const [colour, width] of [
          ['rgba(60,50,50,0.4)', 2.5],
          ['rgba(255,255,255,0.4)', 1.5],
        ] as const) {
          c.strokeStyle = colour;
          c.lineWidth = width;
          c.beginPath();
          c.moveTo(0, y);
          for (let x = 0; x <= 256; x += 16) c.lineTo(x, y + 5 * Math.sin(x / 23 + layer));
          c.stroke();
          y += 2.5;
        }
      }
      for (let speck = 0; speck < 420; speck += 1) {
        c.fillStyle = chance() < 0.6 ? 'rgba(50,40,40,0.35)' : 'rgba(255,255,255,0.5)';
        c.fillRect(256 * chance(), 256 * chance(), 1 + 3 * chance(), 1 + 3 * chance());
      }
    },
    [1, 1],
  );

/** Light that plays on the surface of what rises. */
const rippleTexture = () =>
  paintTexture(
    256,
    (c) => {
      c.fillStyle = '#bcbcbc';
      c.fillRect(0, 0, 256, 256);
      for (let ripple = 0; ripple < 46; ripple += 1) {
        const [x, y] = [256 * Math.random(), 256 * Math.random()];
        c.strokeStyle = `rgba(255,255,255,${0.35 + 0.5 * Math.random()})`;
        c.lineWidth = 2 + 4 * Math.random();
        // Drawn again one tile to the left and above, so that what runs over the right or lower
        // edge comes in at the other side. A ripple centred at x = 250 reaches about 275, and its
        // copy at -6 supplies the rest.
        for (const [left, top] of [
          [0, 0],
          [-256, 0],
          [0, -256],
          [-256, -256],
        ] as const) {
          c.beginPath();
          c.ellipse(x + left, y + top, 26, 9, 0, 0.2, 2.6);
          c.stroke();
        }
      }
    },
    [10, 4],
  );

export function makePaint() {
  const rockMap = rockTexture();
  const solid = (roughness: number, more = {}) =>
    new MeshStandardMaterial({ roughness, metalness: 0, vertexColors: true, ...more });
  // One picture serves as colour and as height: dark marks lie deeper than light ones.
  const rock = solid(0.95, { map: rockMap, bumpMap: rockMap, bumpScale: 1.2 });
  const moss = solid(0.8);
  const ledge = solid(0.55);
  const gem = solid(0.12, { flatShading: true });
  const hazard = solid(0.35);
  const pillar = solid(1, { flatShading: true });
  const cloud = solid(1);
  const ripples = rippleTexture();
  const floor = new MeshStandardMaterial({
    roughness: 0.2,
    map: ripples,
    emissiveMap: ripples,
    transparent: true,
    opacity: 0.88,
    side: FrontSide,
  });
  /** The sun, and what floats in the air. */
  const [haze, spark] = [new Color(), new Color()];

  /** Part-way from one world to another. */
  function blend(a: number, b: number, t: number): void {
    const [from, to] = [WORLDS[a] as World, WORLDS[b] as World];
    const [old, next] = [PAINTS[a], PAINTS[b]] as [Paints, Paints];
    // Writes into the colour that the material already holds and returns it, so that the strength
    // can be multiplied in at once.
    const mix = (into: Color, of: keyof Paints) => into.lerpColors(old[of], next[of], t);
    const glow = lerp(from.glow, to.glow, t);
    // Needed before the last line of blend, which draws the clouds towards this haze.
    mix(haze, 'bot');
    mix(spark, 'gem');
    // Material, its colour, the colour of its own light, and the strength of that light. Pillars
    // glow in the colour of the moss. For the floor, a glow of 0 gives a strength of 0.35 and a
    // glow of 1 gives 1.2.
    const glowing = [
      [rock, 'wall', 'wall', 0],
      [moss, 'moss', 'moss', lerp(0.15, 1.2, glow)],
      [ledge, 'ledge', 'ledge', 0.8 * glow],
      [gem, 'gem', 'gem', 0.55],
      [hazard, 'haz', 'haz', 0.35],
      [pillar, 'pillar', 'moss', 0.12 * glow],
      [cloud, 'cloud', 'cloud', 0.32],
      [floor, 'floor', 'floor', lerp(0.35, 1.2, glow)],
    ] as const;
    for (const [material, colour, light, strength] of glowing) {
      mix(material.color, colour);
      // Mixed afresh from the palettes before it is scaled, so repeated calls during a fade don't
      // pile the strength up.
      mix(material.emissive, light).multiplyScalar(strength);
    }
    // As if the sky shone through.
    cloud.color.lerp(haze, lerp(0.08, 0.45, glow));
  }

  // The colours haze and spark are live and overwritten by blend; copy them to keep a value.
  return { rock, moss, ledge, gem, hazard, pillar, cloud, floor, ripples, haze, spark, blend };
}

export type Paint = ReturnType<typeof makePaint>;
