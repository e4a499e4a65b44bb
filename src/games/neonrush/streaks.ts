// Lines of air that race by: they show only at speed.
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  LineBasicMaterial,
  LineSegments,
  type Scene,
} from 'three';
import { clamp } from '../base/numbers.ts';
import { between } from '../three/kit3d.ts';
import type { Run } from './rules.ts';

const STREAKS = 60;
const AHEAD = 120;

export function makeStreaks(scene: Scene): (run: Run) => void {
  // Two ends of three numbers for each streak.
  const ends = new BufferAttribute(new Float32Array(6 * STREAKS), 3);
  const light = new LineBasicMaterial({
    ...{ color: '#9fdcff', transparent: true, depthWrite: false, fog: false, blending: AdditiveBlending },
  });
  const lines = new LineSegments(new BufferGeometry().setAttribute('position', ends), light);
  // The ends move every frame, so bounds computed once would not fit them.
  lines.frustumCulled = false;
  scene.add(lines);
  const places = Array.from({ length: STREAKS }, () => ({
    ...{ x: between(-15, 15), y: between(0, 12), z: between(-AHEAD, 0) },
  }));

  return ({ step, pace }) => {
    // Nothing up to pace 16, so none on the title at 14; 0.02 at 17, and the full 0.5 from 41 on.
    light.opacity = clamp((pace - 16) / 50, 0, 0.5);
    lines.visible = light.opacity > 0;
    for (const [index, place] of places.entries()) {
      // Faster than the road, so the air seems to rush past it.
      place.z += 2.2 * step;
      if (place.z > 8) {
        const x = between(-15, 15);
        // Pushes new streaks out of the middle: 3 becomes 8, -1 becomes -6.
        place.x = Math.abs(x) < 4 ? x + 5 * Math.sign(x) : x;
        place.y = between(0, 12);
        place.z = -AHEAD;
      }
      ends.setXYZ(2 * index, place.x, place.y, place.z);
      // Longer with speed: about 1.5 m at 17 and 4.1 m at 46.
      ends.setXYZ(2 * index + 1, place.x, place.y, place.z - 0.09 * pace);
    }
    ends.needsUpdate = true;
  };
}
