// What the drawing of signs uses of two libraries that bring no types.

declare module 'opentype.js' {
  // The coordinates are optional because steps differ: closing a path has none, a line has x and
  // y, and a curve adds the control point x1 and y1.
  export interface Step {
    type: string;
    x?: number;
    y?: number;
    x1?: number;
    y1?: number;
  }
  interface Path {
    commands: Step[];
  }
  interface Glyph {
    name: string;
  }
  const library: {
    /**
     * In SVG y grows downwards, in a font upwards; flipY says whether the path is turned over on
     * the way.
     */
    Path: { fromSVG(path: string, options: { flipY: boolean; decimalPlaces: number }): Path };
    Glyph: new (options: { name: string; unicode?: number; advanceWidth: number; path: Path }) => Glyph;
    Font: new (options: {
      familyName: string;
      styleName: string;
      unitsPerEm: number;
      ascender: number;
      descender: number;
      glyphs: Glyph[];
    }) => { tables: object; toArrayBuffer(): ArrayBuffer };
  };
  export default library;
}

declare module 'pathkit-wasm' {
  // PathKit's choices are objects that hold a number; pass the object itself, not its value.
  type Choice = { readonly value: number };
  interface Path {
    stroke(pen: { width: number; join: Choice; cap: Choice }): Path;
    op(other: Path, how: Choice): Path;
    transform(...matrix: number[]): Path;
    toSVGString(): string;
  }
  // Paths can be made only once this promise resolves, as the WebAssembly has to be set up first
  // from the bytes given.
  export default function start(options: { wasmBinary: Uint8Array }): Promise<{
    NewPath(): Path;
    FromSVGString(path: string): Path;
    PathOp: { UNION: Choice };
    StrokeJoin: { ROUND: Choice };
    StrokeCap: { ROUND: Choice };
  }>;
}
