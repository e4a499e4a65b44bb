// All that surrounds a climb, and the floor that rises.
import { BoxGeometry, Mesh, type Scene } from 'three';
import { makeDistance, makeMotes } from './distance.ts';
import { makeLand } from './land.ts';
import type { Paint } from './paint.ts';
import type { Climb } from './rules.ts';
import { makeWalls } from './walls.ts';

const FLOOR_DEPTH = 40;

/** Brings all to where the climb is. */
export function makeScenery(scene: Scene, paint: Paint): (climb: Climb, clock: number) => void {
  const placeWalls = makeWalls(scene, paint);
  const placeLand = makeLand(scene);
  const placeDistance = makeDistance(scene, paint);
  const placeMotes = makeMotes(scene, paint);
  // Wide and deep enough to fill the view below its surface; the one box is moved, not rebuilt.
  const flood = new Mesh(new BoxGeometry(120, FLOOR_DEPTH, 30), paint.floor);
  scene.add(flood);

  return ({ view, floor, daily, world }, clock) => {
    placeWalls(view, daily);
    placeLand(view);
    placeDistance(view, clock, world);
    placeMotes(view, clock);
    // A box is placed by its middle, so half its depth comes off to put the top at the floor: a
    // floor of -8 puts the middle near -28. The bobbing is for the eye only and leaves the climb's
    // own floor alone.
    flood.position.y = floor + 0.08 * Math.sin(1.5 * clock) - FLOOR_DEPTH / 2;
    paint.ripples.offset.set(0.02 * clock, 0.015 * Math.sin(clock));
  };
}
