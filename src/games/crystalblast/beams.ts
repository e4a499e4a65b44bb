// The light that runs along each row and column that blasts.
import { AdditiveBlending, Mesh, MeshBasicMaterial, PlaneGeometry, type Scene } from 'three';
import type { Burst } from '../shared/blocks/board.ts';
import { SIZE } from '../shared/blocks/gems.ts';
import { paintTexture } from '../three/kit3d.ts';
import { cellX, cellZ } from './pieces.ts';

/**
 * Keeps a fixed set of flat, glowing strips in the scene and lends them to the lines that blast. A
 * call to shine finds the full lines among the burst cells and winds up one strip for each;
 * nothing is seen until draw runs, which has to be called every frame with the seconds gone by.
 * Each strip then grows longer, thinner and fainter until its time is up and it is hidden, ready
 * for the next blast.
 */
const SECONDS = 0.55;
/** More lines than one piece can fill. */
const MOST = 10;

/** Bright along its middle, and softer at its ends. */
const beamPicture = () =>
  paintTexture([128, 32], (c) => {
    const pixels = c.createImageData(128, 32);
    for (let y = 0; y < 32; y += 1) {
      for (let x = 0; x < 128; x += 1) {
        const across = 1 - Math.abs(y - 15.5) / 16;
        // Full strength over the middle two thirds, x from 21 to 106, and falling to almost
        // nothing at both ends.
        const along = Math.min(1, 6 * (0.5 - Math.abs(x - 63.5) / 128));
        const light = 255 * (0.35 * across + 0.65 * across ** 6) * along;
        // Opaque throughout: with additive blending black adds no light, so the dark edges vanish
        // without any transparency.
        pixels.data.set([light, light, light, 255], 4 * (128 * y + x));
      }
    }
    c.putImageData(pixels, 0, 0);
  });

interface Line {
  x: number;
  z: number;
  isColumn: boolean;
}

/** The full rows and columns among the cells that blast. */
function linesOf(bursts: readonly Burst[]): Line[] {
  const lines: Line[] = [];
  for (let line = 0; line < SIZE; line += 1) {
    // Counts cells, so it relies on each cell being listed once. A cell where two full lines cross
    // counts for both.
    const inLine = (side: 'row' | 'column') => bursts.filter((burst) => burst[side] === line).length === SIZE;
    if (inLine('row')) lines.push({ x: 0, z: cellZ(line), isColumn: false });
    if (inLine('column')) lines.push({ x: cellX(line), z: 0, isColumn: true });
  }
  return lines;
}

export interface Beams {
  shine(bursts: readonly Burst[], colour: string): void;
  draw(dt: number): void;
}

export function makeBeams(scene: Scene): Beams {
  // Laid flat, with its length along x; one shape and one picture serve all the beams. Each has a
  // material of its own, since colour and opacity differ.
  const shape = new PlaneGeometry(1, 1).rotateX(-Math.PI / 2);
  const map = beamPicture();
  const beams = Array.from({ length: MOST }, () => {
    const look = new MeshBasicMaterial({
      map,
      transparent: true,
      depthWrite: false,
      blending: AdditiveBlending,
    });
    const mesh = new Mesh(shape, look);
    mesh.visible = false;
    scene.add(mesh);
    return { mesh, look, left: 0 };
  });
  return {
    shine(bursts, colour) {
      for (const [index, { x, z, isColumn }] of linesOf(bursts).entries()) {
        // Beams are taken from the first one on, so a new blast takes over those still glowing
        // from the last. Lines beyond the supply get none.
        const beam = beams[index];
        if (!beam) return;
        beam.left = SECONDS;
        beam.look.color.set(colour).multiplyScalar(3.4);
        beam.mesh.position.set(x, 1.1, z);
        beam.mesh.rotation.y = isColumn ? Math.PI / 2 : 0;
      }
    },
    draw(dt) {
      for (const beam of beams) {
        beam.left = Math.max(0, beam.left - dt);
        // Runs from 1 down to 0. Halfway, the beam is 4.375 longer than the board and 1.4 wide; at
        // 0 its width would be nothing, and it is hidden.
        const part = beam.left / SECONDS;
        beam.mesh.visible = part > 0;
        // It shoots out beyond the board, and thins.
        beam.mesh.scale.set(SIZE + 5 * (1 - part ** 3), 1, 2.8 * part);
        beam.look.opacity = part;
      }
    },
  };
}
