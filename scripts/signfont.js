// Makes fonts of drawings on a grid of 24: outlines of one colour, and pictures of several.
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import opentype from 'opentype.js';
import startPathKit from 'pathkit-wasm';
import { ROOT } from './root.js';

const EM = 1000;
/** The grid is a little larger than the letters' square, and centred on the capitals. */
const SCALE = (EM * 1.1) / 24;
const MIDDLE = EM * 0.35;
const ADVANCE = EM * 1.14;

/** A filled outline, or a line when it has a width. @typedef {readonly [colour: string, path: string, width?: number]} Layer */

/** Rectangles and circles as paths. @type {Record<string, (value: (name: string) => number) => string>} */
const SHAPES = {
  circle(value) {
    const radius = value('r');
    const half = (/** @type {number} */ way) => `a${radius} ${radius} 0 1 1 ${way * 2 * radius} 0`;
    return `M${value('cx') - radius} ${value('cy')}${half(1)}${half(-1)}z`;
  },
  rect(value) {
    const corner = value('rx');
    const [across, down] = [value('width') - 2 * corner, value('height') - 2 * corner];
    const round = (/** @type {number} */ x, /** @type {number} */ y) =>
      `a${corner} ${corner} 0 0 1 ${x * corner} ${y * corner}`;
    return `M${value('x') + corner} ${value('y')}h${across}${round(1, 1)}v${down}${round(-1, 1)}h${-across}${round(-1, -1)}v${-down}${round(1, -1)}z`;
  },
};

const pathKit = await startPathKit({
  wasmBinary: readFileSync(join(ROOT, 'node_modules/pathkit-wasm/bin/pathkit.wasm')),
});
const penOf = (/** @type {number} */ width) => ({
  width,
  join: pathKit.StrokeJoin.ROUND,
  cap: pathKit.StrokeCap.ROUND,
});

/** @typedef {ReturnType<typeof pathKit.NewPath>} Path */

/** @param {Path} all */
function outlineOf(all, advance = ADVANCE) {
  // Written out at the drawing's own size, a round corner takes few curves.
  const outline = pathKit.FromSVGString(all.toSVGString());
  // A drawing's y grows downwards, a letter's upwards.
  outline.transform(SCALE, 0, advance / 2 - 12 * SCALE, 0, -SCALE, MIDDLE + 12 * SCALE, 0, 0, 1);
  return outline.toSVGString();
}

/** The outline of an SVG drawing as one path. @param {string} markup @param {number} stroke @param {number} advance */
function drawingOutline(markup, stroke, advance) {
  const all = pathKit.NewPath();
  for (const [, tag = '', text = ''] of markup.matchAll(/<(path|rect|circle) ([^>]*)>/g)) {
    const attribute = (/** @type {string} */ name) =>
      new RegExp(`(?:^| )${name}="([^"]*)"`).exec(text)?.[1] ?? '';
    const shape = SHAPES[tag]?.((name) => Number(attribute(name))) ?? attribute('d');
    const line = pathKit.FromSVGString(shape);
    if (attribute('fill') && !attribute('fill-opacity')) all.op(line, pathKit.PathOp.UNION);
    all.op(line.stroke(penOf(stroke)), pathKit.PathOp.UNION);
  }
  return outlineOf(all, advance);
}

/** @param {Layer} layer */
function layerOutline([, path, width]) {
  const line = pathKit.FromSVGString(path);
  const all = pathKit.NewPath();
  all.op(width ? line.stroke(penOf(width)) : line, pathKit.PathOp.UNION);
  return outlineOf(all);
}

/** A step of an outline; all but the end of a ring have a place. @typedef {import('opentype.js').Step} Step */

const placeOf = (/** @type {Step | undefined} */ step) => ({ x: step?.x ?? 0, y: step?.y ?? 0 });

/** Whether a ring of steps goes round against the clock. @param {Step[]} ring */
const isLeftTurning = (ring) =>
  ring.reduce((area, step, place) => {
    const [from, to] = [placeOf(ring.at(place - 1)), placeOf(step)];
    return area + from.x * to.y - to.x * from.y;
  }, 0) > 0;

/** @param {Step[]} ring @param {Step | undefined} step */
function surrounds(ring, step) {
  const { x, y } = placeOf(step);
  const crossed = ring.filter((end, place) => {
    const [from, to] = [placeOf(ring.at(place - 1)), placeOf(end)];
    return from.y > y !== to.y > y && x < from.x + ((y - from.y) / (to.y - from.y)) * (to.x - from.x);
  });
  return crossed.length % 2 === 1;
}

/** @param {Step[]} ring @returns {Step[]} */
const reversed = (ring) =>
  ring.map((_, place) => ({
    ...((place ? ring.at(-place) : undefined) ?? { type: 'M' }),
    ...placeOf(ring.at(-place - 1)),
  }));

/** Letters are filled wherever lines go round, so a hole has to go the other way. @param {Step[]} steps */
function withHoles(steps) {
  /** @type {Step[][]} */
  const rings = [];
  for (const step of steps) {
    if (step.type === 'M') rings.push([]);
    if (step.type !== 'Z') rings.at(-1)?.push(step);
  }
  return rings.flatMap((ring) => {
    const around = rings.filter((other) => other !== ring && surrounds(other, ring[0]));
    const isHole = around.length % 2 === 1;
    return [...(isLeftTurning(ring) === isHole ? ring : reversed(ring)), { type: 'Z' }];
  });
}

/** @param {string} name @param {number | undefined} unicode @param {string} outline */
function glyph(name, unicode, outline, advanceWidth = ADVANCE) {
  const path = opentype.Path.fromSVG(outline, { flipY: false, decimalPlaces: 0 });
  path.commands = withHoles(path.commands);
  return new opentype.Glyph({ name, unicode, advanceWidth, path });
}

/** @param {string} sign */
const nameOf = (sign) => `u${sign.codePointAt(0)?.toString(16)}`;

/** "#rrggbb" as a font's palette holds it: blue first, and no light let through. @param {string} colour */
const paletteColour = (colour) => {
  const [red, green, blue] = [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16));
  return ((blue ?? 0) * 2 ** 24 + (green ?? 0) * 2 ** 16 + (red ?? 0) * 2 ** 8 + 255) >>> 0;
};

/**
 * @param {string} file
 * @param {{
 *   name: string,
 *   stroke: number,
 *   signs: Record<string, string>,
 *   advances?: Record<string, number>,
 *   pictures?: Record<string, readonly Layer[]>,
 * }} parts `signs` are SVG drawings that take the colour of the text. Those that stand close together have `advances`,
 * in shares of a letter's square.
 */
export function writeFont(file, { name, stroke, signs, advances = {}, pictures = {} }) {
  const glyphs = [
    glyph('.notdef', undefined, ''),
    // What asks for an emoji's colours has nothing to show.
    glyph('selector', 0xfe0f, '', 0),
    ...Object.entries(signs).map(([sign, markup]) => {
      const advance = EM * (advances[sign] ?? ADVANCE / EM);
      return glyph(nameOf(sign), sign.codePointAt(0), drawingOutline(markup, stroke, advance), advance);
    }),
  ];
  const colours = [
    ...new Set(
      Object.values(pictures)
        .flat()
        .map(([colour]) => colour),
    ),
  ];
  const [baseGlyphRecords, layerRecords] = [/** @type {object[]} */ ([]), /** @type {object[]} */ ([])];
  for (const [sign, layers] of Object.entries(pictures)) {
    const first = { glyphID: glyphs.length, firstLayerIndex: layerRecords.length, numLayers: layers.length };
    baseGlyphRecords.push(first);
    glyphs.push(glyph(nameOf(sign), sign.codePointAt(0), layerOutline(/** @type {Layer} */ (layers[0]))));
    for (const [place, layer] of layers.entries()) {
      layerRecords.push({ glyphID: glyphs.length, paletteIndex: colours.indexOf(layer[0]) });
      glyphs.push(glyph(`${nameOf(sign)}.${place}`, undefined, layerOutline(layer)));
    }
  }
  const font = new opentype.Font({
    familyName: name,
    styleName: 'Regular',
    unitsPerEm: EM,
    ascender: EM * 0.95,
    descender: -EM * 0.25,
    glyphs,
  });
  if (colours.length) {
    Object.assign(font.tables, {
      colr: { version: 0, baseGlyphRecords, layerRecords },
      cpal: {
        version: 0,
        numPaletteEntries: colours.length,
        colorRecords: colours.map(paletteColour),
        colorRecordIndices: [0],
      },
    });
  }
  writeFileSync(join(ROOT, file), Buffer.from(font.toArrayBuffer()));
}
