// Those who watch the race from beside the start, on stands under a striped roof. They jump when somebody comes by.
import {
  BoxGeometry,
  CapsuleGeometry,
  Color,
  CylinderGeometry,
  MeshStandardMaterial,
  OctahedronGeometry,
  type Scene,
  SphereGeometry,
} from 'three';
import { FRUGAL, join, makeCrowd, type Part } from '../three/kit3d.ts';
import { type Course, type Spot, sampleAt } from './course.ts';
import { WALL } from './driving.ts';

const [ROWS, SEATS] = [3, FRUGAL ? 9 : 15];
/** Metres: how long a stand is, and from the middle of the road to its lowest step. */
const [LONG, OFF] = [15, WALL + 2.6];
/** Where they stand, in samples from the line, each on both sides of the road where there is room. */
const ALONG = [-14, 12, 38];
const CLOTHES = ['#ff4f5e', '#3f9dff', '#ffd447', '#4fd67a', '#c07aff', '#ff9a3c', '#ffffff'].map(
  (of) => new Color(of),
);

/** Its lowest step is at z = 0, and it rises along z. */
function standShape() {
  const parts: Part[] = [];
  for (let row = 0; row < ROWS; row += 1) {
    const tall = 0.9 + 0.8 * row;
    const at = [0, tall / 2, 0.6 + 1.2 * row] as const;
    parts.push({ shape: new BoxGeometry(LONG, tall, 1.2), colour: row % 2 ? '#5a6078' : '#6d7490', at });
  }
  const deep = 1.2 * ROWS;
  const post = new BoxGeometry(0.22, 5.4, 0.22);
  for (const x of [-LONG / 2, 0, LONG / 2]) {
    parts.push({ shape: post, colour: '#e8eaf2', at: [x, 2.7, deep + 0.1] });
  }
  const stripe = new BoxGeometry(LONG / 8, 0.14, deep + 1.4);
  for (let index = 0; index < 8; index += 1) {
    const at = [(LONG / 8) * (index - 3.5), 5.2, deep / 2] as const;
    parts.push({ shape: stripe, colour: index % 2 ? '#ffffff' : '#f03a4a', at, turn: [-0.12, 0, 0] });
  }
  return join(parts);
}

/** White from the neck down, to take any colour. */
const personShape = () => {
  const body = FRUGAL
    ? new CylinderGeometry(0.18, 0.26, 0.9, 4, 1, true)
    : new CapsuleGeometry(0.24, 0.44, 2, 8);
  const head = FRUGAL ? new OctahedronGeometry(0.24) : new SphereGeometry(0.2, 10, 8);
  return join([
    { shape: body, at: [0, 0.45, 0] },
    { shape: head, colour: '#ffd6b0', at: [0, 1.08, 0] },
  ]);
};

interface Seat {
  x: number;
  y: number;
  z: number;
  turn: number;
  colour: Color;
}

export interface Spectators {
  /** Tells where the stands are, to keep that free. */
  build(course: Course, night: boolean): Spot[];
  /** Once a frame, told where the player drives. */
  cheer(x: number, z: number, clock: number): void;
}

export function makeSpectators(scene: Scene): Spectators {
  const look = new MeshStandardMaterial({ vertexColors: true, roughness: 0.8 });
  const stands = makeCrowd(scene, standShape(), look, 2 * ALONG.length);
  const people = makeCrowd(scene, personShape(), look, 2 * ALONG.length * ROWS * SEATS);
  let seats: Seat[] = [];

  function build(course: Course, night: boolean): Spot[] {
    const places: Spot[] = [];
    look.emissive.set(night ? '#2a2448' : '#000000');
    stands.clear();
    seats = [];
    for (const along of ALONG) {
      const { x, z, nx, nz } = sampleAt(course, along);
      for (const side of [-1, 1]) {
        const middle = { x: x + side * (OFF + 2) * nx, z: z + side * (OFF + 2) * nz };
        const isFree = course.samples.every((at) => Math.hypot(at.x - middle.x, at.z - middle.z) > OFF + 1);
        if (!isFree) continue;
        places.push(middle);
        // Along z away from the road.
        const turn = Math.atan2(side * nx, side * nz);
        const [sine, cosine] = [Math.sin(turn), Math.cos(turn)];
        const [left, top] = [x + side * OFF * nx, z + side * OFF * nz];
        stands.place.position.set(left, 0, top);
        stands.place.rotation.y = turn;
        stands.add();
        for (let seat = 0; seat < ROWS * SEATS; seat += 1) {
          const row = Math.floor(seat / SEATS);
          if (Math.random() < 0.16) continue;
          const [a, b] = [(LONG / SEATS) * ((seat % SEATS) - (SEATS - 1) / 2), 0.7 + 1.2 * row];
          const colour = CLOTHES[Math.floor(CLOTHES.length * Math.random())] as Color;
          seats.push({
            x: left + a * cosine + b * sine,
            y: 0.9 + 0.8 * row,
            z: top - a * sine + b * cosine,
            turn,
            colour,
          });
        }
      }
    }
    return places;
  }

  return {
    build,
    cheer(x, z, clock) {
      people.clear();
      const { place } = people;
      for (const [index, seat] of seats.entries()) {
        const far = Math.hypot(seat.x - x, seat.z - z);
        if (far > 160) continue;
        const joy = far < 34 ? 0.5 : 0.08;
        place.position.set(seat.x, seat.y + joy * Math.abs(Math.sin(7 * clock + 1.7 * index)), seat.z);
        place.rotation.y = seat.turn;
        people.add(seat.colour);
      }
    },
  };
}
