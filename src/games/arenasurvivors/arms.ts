// What the weapons send out, and the gems that lie about.
import {
  AdditiveBlending,
  type BufferGeometry,
  Color,
  DoubleSide,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  OctahedronGeometry,
  PlaneGeometry,
  RingGeometry,
  type Scene,
  SphereGeometry,
} from 'three';
import { detail, join, makeCrowd, type Part, tint } from '../three/kit3d.ts';
import { type Arena, MOST_BOLTS } from './arena.ts';
import { BLADE_FAR, bladeAngle } from './weapons.ts';

const BLAST_S = 0.5;
/**
 * Sideways offsets at the eight ends of the seven pieces. The first and last are 0, so that a bolt
 * starts and ends exactly on its line.
 */
const BENDS = [0, 0.7, -0.8, 0.5, -0.6, 0.9, -0.4, 0] as const;

/** A jagged flash from 0 to 1 along z. */
function boltShape(): BufferGeometry {
  const long = 1 / (BENDS.length - 1);
  return join(
    BENDS.slice(1).map((to, index): Part => {
      const from = BENDS[index] as number;
      // Laid flat with its length along z, and a quarter too long, so that neighbouring pieces
      // overlap at the bends.
      const piece = new PlaneGeometry(0.28, 1.25 * long).rotateX(-Math.PI / 2);
      const corners = piece.getAttribute('position');
      for (let corner = 0; corner < corners.count; corner += 1) {
        // Slants the piece by moving each corner sideways in proportion to its z. The first piece
        // goes from 0 to 0.7: half its length ahead, the shift is 0.35, and with the 0.35 of its
        // middle that makes 0.7.
        corners.setX(corner, corners.getX(corner) + ((to - from) * corners.getZ(corner)) / long);
      }
      return { shape: piece, at: [(from + to) / 2, 0, (index + 0.5) * long] };
    }),
  );
}

function makeThings(scene: Scene) {
  const jewel = { roughness: 0.2, flatShading: true };
  const gem = { ...jewel, vertexColors: true, emissive: '#2bff7a', emissiveIntensity: 0.25 };
  // Light at its tip, so that it shows on the grass; any brighter, and a heap of them would be one white glare.
  const [green, white] = [new Color('#17d970'), new Color(0.75, 1.35, 0.85)];
  const cut = tint(new OctahedronGeometry(0.3), (colour, _, y) => colour.copy(y > 0.1 ? white : green));
  const ice = { ...jewel, color: '#9ff3ff', emissive: '#33d6ff', emissiveIntensity: 0.45 };
  const shot = new SphereGeometry(0.2, detail(12, 6), detail(8, 4));
  const fire = new MeshBasicMaterial({ color: new Color('#ffe066').multiplyScalar(1.5) });
  // The room for shots and gems equals the sizes of the arena's pools, 220 and 500, so every live
  // slot can be drawn; change them together.
  return {
    shots: makeCrowd(scene, shot, fire, 220),
    gems: makeCrowd(scene, cut, new MeshStandardMaterial(gem), 500),
    blades: makeCrowd(scene, new OctahedronGeometry(0.45), new MeshStandardMaterial(ice), 6),
  };
}

export interface Arms {
  /** A blast has gone off. */
  blast(): void;
  draw(arena: Arena, dt: number): void;
}

/**
 * Each crowd is filled anew on every draw: cleared, then `place` is posed and added once for each
 * live thing. What is set on `place` before a loop holds for all that the loop adds.
 */
export function makeArms(scene: Scene): Arms {
  const { shots, gems, blades } = makeThings(scene);
  const light = {
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
    blending: AdditiveBlending,
  } as const;
  const flash = new MeshBasicMaterial({ ...light, color: new Color('#bfe8ff').multiplyScalar(1.6) });
  const bolts = makeCrowd(scene, boltShape(), flash, MOST_BOLTS);
  const wave = new Mesh(
    new RingGeometry(0.85, 1, detail(72, 30)).rotateX(-Math.PI / 2),
    new MeshBasicMaterial({ ...light, color: '#9fd8ff' }),
  );
  scene.add(wave);
  // Starts as if a blast were just over, so that no ring shows before the first one.
  let blastAge = BLAST_S;

  function drawShots({ bullets }: Arena): void {
    shots.clear();
    // Drawn out along their way.
    shots.place.scale.set(0.8, 0.8, 2.2);
    for (let bullet = 0; bullet < bullets.life.length; bullet += 1) {
      if (bullets.life[bullet]! <= 0) continue;
      shots.place.position.set(bullets.x[bullet]!, 1, bullets.z[bullet]!);
      // The angle about y that turns +z, the stretched axis, into the direction of flight: a shot
      // going along +x gets a quarter turn.
      shots.place.rotation.y = Math.atan2(bullets.vx[bullet]!, bullets.vz[bullet]!);
      shots.add();
    }
  }

  function drawGems({ age, gems: { alive, value, x, z } }: Arena): void {
    gems.clear();
    for (let gem = 0; gem < alive.length; gem += 1) {
      if (!alive[gem]) continue;
      // The slot's number shifts the phase, so that neighbouring gems don't bob and spin in step.
      gems.place.position.set(x[gem]!, 0.35 + 0.1 * Math.sin(4 * age + gem), z[gem]!);
      gems.place.rotation.y = 2 * age + gem;
      gems.place.scale.setScalar(value[gem]! > 1 ? 1.6 : 1);
      gems.add();
    }
  }

  function drawBlades(arena: Arena): void {
    blades.clear();
    blades.place.scale.set(1, 0.3, 1.8);
    for (let blade = 0; blade < arena.powers.blades; blade += 1) {
      const way = bladeAngle(arena, blade);
      blades.place.position.set(arena.x + BLADE_FAR * Math.cos(way), 1, arena.z + BLADE_FAR * Math.sin(way));
      // Turns the blade's x axis outwards, which leaves its long z axis along the circle it
      // travels.
      blades.place.rotation.y = -way;
      blades.add();
    }
  }

  function drawBolts({ x, z, bolts: to, boltCount, boltLight }: Arena): void {
    bolts.clear();
    flash.opacity = boltLight;
    // Stands after the clearing, so that bolts of the last strike don't stay once their light is
    // out.
    if (!boltLight) return;
    bolts.place.position.set(x, 1, z);
    for (let bolt = 0; bolt < boltCount; bolt += 1) {
      const toX = to[2 * bolt]! - x;
      const toZ = to[2 * bolt + 1]! - z;
      bolts.place.rotation.y = Math.atan2(toX, toZ);
      // The shape is 1 long, so the distance as scale puts its end on the target: 3 across and 4
      // ahead give 5. Every other bolt is mirrored to look different; that turns its faces over,
      // which the double-sided material allows for.
      bolts.place.scale.set(bolt % 2 ? 0.8 : -0.8, 1, Math.hypot(toX, toZ));
      bolts.add();
    }
  }

  // The ring's outer radius is 1, so its scale is its reach. With `nova` at 2, after 0.25 s it is
  // 3 wide from the middle and half faded. It stays centred on the player, even one who moves on
  // meanwhile.
  function drawBlast({ x, z, powers }: Arena, dt: number): void {
    blastAge += dt;
    wave.visible = blastAge < BLAST_S;
    const grown = blastAge / BLAST_S;
    wave.position.set(x, 0.3, z);
    wave.scale.setScalar(Math.max(0.01, (4 + powers.nova) * grown));
    wave.material.opacity = Math.max(0, 1 - grown);
  }

  return {
    blast() {
      // A blast during another one starts the same ring over; there are never two.
      blastAge = 0;
    },
    draw(arena, dt) {
      drawShots(arena);
      drawGems(arena);
      drawBlades(arena);
      drawBolts(arena);
      drawBlast(arena, dt);
    },
  };
}
