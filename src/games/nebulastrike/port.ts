// Whom the fight is for: a station that drifts by far below, with its windows lit, and freighters on their way to it.
// Both are darker than anything that can be shot.
import {
  BoxGeometry,
  type BufferGeometry,
  Color,
  CylinderGeometry,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Scene,
  TorusGeometry,
} from 'three';
import { detail, join, type Part } from '../three/kit3d.ts';
import { ball, tube } from './forms.ts';

/**
 * Builds a station and three freighters from merged parts and lets them drift far below the field,
 * at y from −36 to −44. Each figure is a pair in a fixed order, solid parts first and lights
 * second, and makePort relies on that order to give each its material. It puts the models into the
 * scene once and returns a function that must be called with the time passed, or they stand still.
 */
const [HULL, DARK, PANEL] = ['#5a6078', '#343a50', '#27407a'];
const [FIRST_Z, LAST_Z] = [-150, 44];

/** Solid parts and lights. */
type Figure = readonly [BufferGeometry, BufferGeometry];

/** A wheel that turns about its hub, with wings that drink light. */
function stationShapes(): Figure {
  const wheel = (r: number, thick: number) =>
    new TorusGeometry(r, thick, detail(8, 5), detail(44, 22)).rotateX(Math.PI / 2);
  const hub = new CylinderGeometry(1.1, 1.4, 4.6, detail(16, 8));
  const spoke = new BoxGeometry(11.4, 0.3, 0.4);
  const wing = new BoxGeometry(4.6, 0.08, 2.2);
  const solid: Part[] = [
    { shape: wheel(5.6, 0.72), colour: HULL },
    { shape: wheel(5.6, 0.5), colour: DARK, at: [0, 0.42, 0] },
    { shape: wheel(2.5, 0.3), colour: HULL, at: [0, 1, 0] },
    { shape: hub, colour: HULL },
    { shape: ball(), colour: DARK, at: [0, 2.4, 0], size: 0.9 },
  ];
  // Each box passes through the hub and makes two spokes, so three of them, 60° apart, give six.
  // Half of 11.4 is 5.7, which ends inside the rim of the wheel.
  for (const turn of [0, 1, 2]) {
    solid.push({ shape: spoke, colour: DARK, turn: [0, (turn * Math.PI) / 3, 0] });
  }
  for (const side of [-1, 1]) {
    solid.push({ shape: new BoxGeometry(5, 0.16, 0.16), colour: HULL, at: [9 * side, 0, 0] });
    for (const z of [-1.35, 1.35]) solid.push({ shape: wing, colour: PANEL, at: [10 * side, 0, z] });
  }
  const lamp = new BoxGeometry(0.34, 0.05, 0.16);
  // Forty lamps, 9° apart, in turn at 5.95 and 5.6 from the hub, with every seventh one blue.
  // Number 10 stands at 90°, so at z = 5.95, and is yellow. The height is that of the dark wheel's
  // top, 0.42 + 0.5, and turning by −way points the long side of each lamp outwards.
  const lights = Array.from({ length: 40 }, (_, index): Part => {
    const way = (2 * Math.PI * index) / 40;
    const far = index % 2 ? 5.6 : 5.95;
    const colour = index % 7 ? '#ffd590' : '#8fe8ff';
    return { shape: lamp, colour, at: [far * Math.cos(way), 0.92, far * Math.sin(way)], turn: [0, -way, 0] };
  });
  lights.push({ shape: ball(8), colour: '#ff5a5a', at: [0, 3.4, 0], size: 0.16 });
  return [join(solid), join(lights)];
}

/** Boxes on a long back. Its nose is towards −z. */
function freighterShapes(): Figure {
  const crate = new BoxGeometry(0.95, 0.7, 1);
  const solid: Part[] = [
    { shape: new BoxGeometry(0.5, 0.4, 7.4), colour: DARK },
    { shape: new BoxGeometry(1.5, 0.9, 1.3), colour: HULL, at: [0, 0.15, -3.4] },
    { shape: new BoxGeometry(2.1, 1, 1.2), colour: HULL, at: [0, 0, 3.4] },
  ];
  // Two crates to a row, in four rows 1.12 apart, which leaves gaps of 0.12 between crates 1 long.
  // Number 5 goes to the right in the third row, at z = −1.9 + 2 · 1.12 = 0.34, in the third
  // colour.
  for (let index = 0; index < 8; index += 1) {
    const colour = ['#6a4438', '#3d5a6c', '#66603c'][index % 3] as string;
    solid.push({ shape: crate, colour, at: [index % 2 ? 0.62 : -0.62, 0.1, -1.9 + 1.12 * (index >> 1)] });
  }
  const lights: Part[] = [-0.62, 0, 0.62].map((x) => ({
    shape: tube(0.24, 0.1),
    colour: '#7fd0ff',
    at: [x, 0, 4.05],
  }));
  lights.push({ shape: new BoxGeometry(1, 0.08, 0.1), colour: '#ffd590', at: [0, 0.62, -3.7] });
  return [join(solid), join(lights)];
}

/** Returns what lets them drift by. */
export function makePort(scene: Scene): (dt: number) => void {
  const metal = new MeshStandardMaterial({ vertexColors: true, roughness: 0.8, color: '#6c6c78' });
  // Needs no light to be seen. The 0.8 is multiplied into the lamps' own colours and keeps them
  // below full white.
  const lamps = new MeshBasicMaterial({ vertexColors: true, color: new Color(0.8, 0.8, 0.8) });
  const build = ([solid, lights]: Figure) => new Group().add(new Mesh(solid, metal), new Mesh(lights, lamps));
  // Built once and shared by three models. A change to this geometry shows on all of them.
  const freighter = freighterShapes();
  const all = [
    { model: build(stationShapes()), x: 27, y: -44, z: -50, speed: 3.2, turn: 0.08, tilt: 0.3, size: 1.5 },
    { model: build(freighter), x: -23, y: -36, z: -16, speed: 1.4, turn: 0, tilt: 0.08, size: 1 },
    { model: build(freighter), x: -32, y: -40, z: -8, speed: 1.4, turn: 0, tilt: 0.08, size: 1 },
    { model: build(freighter), x: -18, y: -42, z: 2, speed: 1.4, turn: 0, tilt: 0.08, size: 1 },
  ];
  for (const { model, x, y, z, tilt, size } of all) {
    model.position.set(x, y, z);
    model.rotation.set(0, 0, tilt);
    model.scale.setScalar(size);
    scene.add(model);
  }
  return (dt) => {
    for (const { model, speed, turn } of all) {
      model.position.z += speed * dt;
      model.rotation.y += turn * dt;
      // Starts again at the far end, 194 away: about a minute for the station at 3.2 and well over
      // two for a freighter at 1.4. The freighters share one speed and so keep their distances
      // until one starts over.
      if (model.position.z > LAST_Z) model.position.z = FIRST_Z;
    }
  };
}
