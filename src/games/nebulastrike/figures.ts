// Draws all that flies against the ship, and what both sides fire, as it is in the battle.
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  Color,
  DynamicDrawUsage,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshPhysicalMaterial,
  OctahedronGeometry,
  Points,
  PointsMaterial,
  type Scene,
  SphereGeometry,
  Sprite,
  SpriteMaterial,
  TorusGeometry,
} from 'three';
import { rng } from '../base/chance.ts';
import { type Crowd, detail, makeCrowd, paintTexture, softDot, tint } from '../three/kit3d.ts';
import {
  type Battle,
  CAPACITY,
  type Enemy,
  type Kind,
  type Letter,
  type Shots,
  type Token,
} from './battle.ts';
import { rage } from './carrier.ts';
import { carrierShapes } from './hive.ts';
import { enemyShapes, missileShape, rockShape, shotShape } from './models.ts';
import { MOST_ROCKS } from './rocks.ts';
import { PICKUPS } from './tokens.ts';

const ENEMY_SIZE = 1.35;
/**
 * Each enemy crowd is made with this many places, for each kind separately.
 */
const MOST_ENEMIES = 64;
const MOST_HALOS = CAPACITY.bullets + CAPACITY.missiles + MOST_ENEMIES;

/** Brighter than white, so that it blooms. */
export const glowing = (light: number) =>
  new MeshBasicMaterial({ vertexColors: true, color: new Color().setScalar(light) });
export const polished = () =>
  new MeshPhysicalMaterial({ vertexColors: true, metalness: 0.5, roughness: 0.36, clearcoat: 0.4 });

const PLAIN = new Color('#ffffff');
const HIT = new Color(2.6, 2.4, 2.4);

/**
 * The glow comes from the canvas shadow, which is drawn again with each of the three passes and so
 * grows denser, while the white letter stays as it is.
 */
function letterPicture(letter: Letter) {
  return paintTexture(64, (c) => {
    c.font = '800 46px Fredoka, system-ui, sans-serif';
    c.textAlign = 'center';
    c.textBaseline = 'middle';
    c.shadowColor = PICKUPS[letter].colour;
    c.shadowBlur = 10;
    c.fillStyle = '#ffffff';
    for (let times = 0; times < 3; times += 1) c.fillText(letter, 32, 35);
  });
}

/** A ball that is hottest on top. */
const coreShape = () =>
  tint(new SphereGeometry(1.05, detail(32, 20), detail(20, 14)), (colour, _x, y, z) => {
    // Heat is highest towards the top and slightly towards +z, and 0 on the side turned away. The
    // fifth power keeps green near 0.3 until close to the hot spot: at the very top heat is 0.84
    // and green about 1.55, so only there does the ball turn pale.
    const heat = Math.max(0, 0.8 * y + 0.48 * z);
    colour.setRGB(0.55 + 0.5 * heat, 0.3 + 3 * heat ** 5, 0.5 + 0.8 * heat);
  });

/**
 * Shapes, materials and crowds are built once here; the function handed back brings them in line
 * with the battle each frame. Crowds are emptied and filled again, whereas the carrier and the
 * tokens are lasting objects that get moved, shown or removed.
 */
export function makeFigures(scene: Scene): (battle: Battle, dt: number) => void {
  const metal = polished();
  const shiny = new MeshPhysicalMaterial({
    vertexColors: true,
    metalness: 0.1,
    roughness: 0.12,
    flatShading: true,
  });
  const glass = new MeshPhysicalMaterial({
    ...{ vertexColors: true, roughness: 0.08, flatShading: true },
    ...{ transparent: true, opacity: 0.55, emissive: '#0a4a44' },
  });
  shiny.emissive.set('#552040');
  const glow = glowing(1.5);

  const enemies = {} as Record<Kind, { solid: Crowd; spin: Crowd; glow: Crowd }>;
  for (const kind of Object.keys(enemyShapes) as Kind[]) {
    const shapes = enemyShapes[kind]();
    const spinning = { drone: shiny, stinger: glow, warden: glow, splitter: glass }[kind];
    enemies[kind] = {
      solid: makeCrowd(scene, shapes.solid, metal, MOST_ENEMIES),
      glow: makeCrowd(scene, shapes.glow, glow, MOST_ENEMIES),
      spin: makeCrowd(scene, shapes.spin, spinning, MOST_ENEMIES),
    };
    // The turn about y is applied outside the roll about z, so an enemy banks round its own length
    // whichever way it heads. Later calls of rotation.set() with three numbers keep this order.
    for (const { place } of Object.values(enemies[kind])) place.rotation.order = 'YXZ';
  }

  const stone = new MeshPhysicalMaterial({ flatShading: true });
  // A fixed seed instead of Math.random(), and one generator for all three shapes, each going on
  // where the last one stopped.
  const chance = rng(7);
  const rocks = [0, 1, 2].map(() => makeCrowd(scene, rockShape(chance), stone, MOST_ROCKS));

  const shots = makeCrowd(
    scene,
    shotShape(),
    new MeshBasicMaterial({ color: new Color(0.5, 1.5, 2.8) }),
    CAPACITY.shots,
  );
  // Colour parts above 1 are meant here as in glowing(): the material is unlit, so the colour
  // alone decides how bright a missile is.
  const missiles = makeCrowd(
    scene,
    missileShape(),
    new MeshBasicMaterial({ color: new Color(2.6, 1.1, 0.2) }),
    CAPACITY.missiles,
  );
  const bullets = makeCrowd(
    scene,
    new SphereGeometry(0.26, detail(12, 6), detail(8, 5)),
    new MeshBasicMaterial({ color: new Color(2.4, 0.5, 0.14) }),
    CAPACITY.bullets,
  );

  // The light round bullets and missiles.
  const halos = new BufferAttribute(new Float32Array(3 * MOST_HALOS), 3).setUsage(DynamicDrawUsage);
  // All halos are points of one object, so they cost a single draw call however many bullets are
  // in the air.
  const shine = new Points(
    new BufferGeometry().setAttribute('position', halos),
    new PointsMaterial({
      ...{ size: 4.4, map: softDot(), color: '#ff4a1c', opacity: 0.6 },
      ...{ transparent: true, depthWrite: false, blending: AdditiveBlending },
    }),
  );
  // three.js works out the bounding sphere once and does not follow later changes to the
  // positions. Culling by that old sphere would make the halos vanish while they are in view.
  shine.frustumCulled = false;
  scene.add(shine);

  const hive = new Group();
  const core = new Mesh(coreShape(), new MeshBasicMaterial({ vertexColors: true }));
  core.position.y = 1.25;
  const aura = new Sprite(
    new SpriteMaterial({
      ...{ map: softDot(), color: '#ff3ad0', opacity: 0.55 },
      ...{ transparent: true, depthWrite: false, blending: AdditiveBlending },
    }),
  );
  aura.position.y = 1.6;
  aura.scale.setScalar(5.5);
  const parts = carrierShapes();
  const spikes = new Mesh(
    parts.spikes,
    new MeshPhysicalMaterial({ color: '#e02a3c', roughness: 0.3, clearcoat: 1 }),
  );
  const gold = new Mesh(
    parts.gold,
    new MeshPhysicalMaterial({ color: '#ffc247', metalness: 0.7, roughness: 0.25 }),
  );
  const thin = new Mesh(parts.thin, new MeshBasicMaterial({ color: new Color(1.9, 0.35, 1.3) }));
  // Whatever hangs in this group moves with the carrier. Gold, thin and spikes are meshes of their
  // own because drawCarrier() turns each at its own speed, and the core because it pulses and
  // flashes.
  hive.add(new Mesh(parts.solid, metal), new Mesh(parts.glow, glow), core, aura, spikes, gold, thin);
  scene.add(hive);
  const [coreColour, flashColour] = [new Color(1.9, 0.2, 1.3), new Color(2, 1.7, 1.9)];

  const gem = new OctahedronGeometry(0.42);
  const hoop = new TorusGeometry(0.72, 0.05, 6, detail(32)).rotateX(Math.PI / 2);
  // For each letter, a maker of models. Geometry, materials and the letter's picture are shared by
  // all tokens of that letter; only the group, its meshes and its sprite are new, so dropping a
  // model leaves nothing of its own to dispose of.
  const tokenParts = new Map<Letter, () => Group>();
  for (const letter of Object.keys(PICKUPS) as Letter[]) {
    const color = new Color(PICKUPS[letter].colour);
    const crystal = new MeshPhysicalMaterial({
      color,
      emissive: color,
      emissiveIntensity: 0.9,
      flatShading: true,
    });
    const light = new MeshBasicMaterial({ color: color.clone().multiplyScalar(1.8) });
    // Without the depth test, and with a late renderOrder, the letter stays readable in front of
    // the crystal and the hoop.
    const label = new SpriteMaterial({ map: letterPicture(letter), depthTest: false });
    tokenParts.set(letter, () => {
      const sign = new Sprite(label);
      sign.position.y = 1;
      sign.scale.setScalar(0.9);
      sign.renderOrder = 5;
      // The order counts: drawTokens() turns children 0 (gem) and 1 (hoop) by their index.
      return new Group().add(new Mesh(gem, crystal), new Mesh(hoop, light), sign);
    });
  }
  const tokens = new Map<Token, Group>();

  function drawEnemy(enemy: Enemy, clock: number): void {
    const crowds = enemies[enemy.type];
    const size = ENEMY_SIZE * (enemy.flash > 0 ? 1.15 : 1);
    // Bobs by 0.12 up and down. The enemy's sx shifts the phase, so that those with different
    // values don't rise and fall together.
    const y = 0.12 * Math.sin(3 * clock + enemy.sx);
    const colour = enemy.flash > 0 ? HIT : PLAIN;
    for (const name of ['solid', 'glow', 'spin'] as const) {
      const crowd = crowds[name];
      const isSpinning = name === 'spin';
      crowd.place.position.set(enemy.x, y, enemy.z);
      // The spinning part turns 2.5 radians a second on top of the yaw and takes no bank, so it
      // stays level while the body rolls.
      crowd.place.rotation.set(0, enemy.yaw + (isSpinning ? 2.5 * clock : 0), isSpinning ? 0 : enemy.bank);
      // The place is one object used for every enemy in turn, so position, rotation and scale must
      // all be set before add(), or values of the enemy before would carry over.
      crowd.place.scale.setScalar(size);
      crowd.add(colour);
    }
  }

  /** Turned along their way. */
  function drawShots({ all, count }: Shots, crowd: Crowd): void {
    crowd.clear();
    // Only the first `count` entries are in flight; what lies behind them in `all` must not be
    // drawn.
    for (let index = 0; index < count; index += 1) {
      const { x, z, vx, vz, dmg } = all[index]!;
      crowd.place.position.set(x, 0.1, z);
      // Measured from +z towards +x, hence vx first. A shot going straight up the field, with vx 0
      // and vz -10, gets a half turn.
      crowd.place.rotation.y = Math.atan2(vx, vz);
      crowd.place.scale.setScalar(dmg === 1.5 ? 1.3 : 1);
      crowd.add();
    }
  }

  function drawBullets({ all, count }: Shots, clock: number): void {
    bullets.clear();
    for (let index = 0; index < count; index += 1) {
      const { x, z } = all[index]!;
      bullets.place.position.set(x, 0.1, z);
      // Pulses between 0.84 and 1.16 of its size, with x in the phase so that neighbours differ.
      bullets.place.scale.setScalar(1 + 0.16 * Math.sin(14 * clock + x));
      bullets.add();
    }
  }

  // Bullets and then missiles are packed from index 0 without gaps. With 5 bullets and 2 missiles,
  // points 0 to 6 are written and the draw range is 7, so leftovers of earlier frames further back
  // are not drawn.
  function drawHalos(battle: Battle): void {
    let lights = 0;
    for (const { all, count } of [battle.bullets, battle.missiles]) {
      for (let index = 0; index < count; index += 1)
        halos.setXYZ(lights++, all[index]!.x, 0.1, all[index]!.z);
    }
    shine.geometry.setDrawRange(0, lights);
    shine.visible = lights > 0;
    // The attribute is changed in place; without this flag the new positions would not reach the
    // graphics card.
    halos.needsUpdate = true;
  }

  function drawCarrier({ carrier }: Battle, dt: number): void {
    hive.visible = carrier !== undefined;
    if (!carrier) return;
    // The ring speeds are scaled by rage() and by dt, so nothing turns when dt is 0.
    const speed = rage(carrier) * dt;
    // While dying, the wreck sinks and turns from where it was last placed, as its own x and z are
    // no longer read. The other branch sets height and rotation afresh each frame, so the next
    // carrier does not start sunken or askew.
    if (carrier.dying) {
      hive.rotation.y += 2 * dt;
      hive.position.y -= 0.6 * dt;
    } else {
      hive.rotation.y = 0;
      hive.position.set(carrier.x, 0, carrier.z);
    }
    gold.rotation.y += 0.8 * speed;
    thin.rotation.y -= 1.4 * speed;
    spikes.rotation.y += 0.5 * speed;
    const isHit = carrier.flash > 0;
    core.scale.setScalar((1 + 0.08 * Math.sin(6 * carrier.t)) * (isHit ? 1.25 : 1));
    core.material.color.copy(isHit ? flashColour : coreColour);
  }

  // Models are found by the token object itself, not by letter or index. A token must stay the
  // same object from frame to frame, or its model would be built anew.
  function drawTokens(battle: Battle): void {
    for (const [index, token] of battle.tokens.entries()) {
      let model = tokens.get(token);
      if (!model) {
        model = tokenParts.get(token.k)!();
        tokens.set(token, model);
        scene.add(model);
      }
      model.position.set(token.x, 0.3 + 0.15 * Math.sin(4 * battle.clock + index), token.z);
      model.children[0]!.rotation.y = 3 * battle.clock;
      model.children[1]!.rotation.set(0.3 * Math.sin(2 * battle.clock), 2 * battle.clock, 0);
    }
    // Every token has a model by now, so equal numbers mean that none is left over. If one of
    // three is gone, 3 models stand against 2 tokens and the sweep below runs. A Map allows
    // entries to be deleted while it is walked through.
    if (tokens.size === battle.tokens.length) return;
    for (const [token, model] of tokens) {
      if (battle.tokens.includes(token)) continue;
      scene.remove(model);
      tokens.delete(token);
    }
  }

  return (battle, dt) => {
    for (const kind of Object.values(enemies)) for (const crowd of Object.values(kind)) crowd.clear();
    for (const enemy of battle.enemies) if (enemy.st !== 'wait') drawEnemy(enemy, battle.clock);
    // Rocks share one material, so the sector's look is set for all at once. The name must match
    // exactly, otherwise the rocks are brown and dull.
    const isIcy = battle.sector.name === 'FROST RINGS';
    stone.color.set(isIcy ? '#bfe4f6' : '#8a7a6c');
    stone.roughness = isIcy ? 0.15 : 0.95;
    for (const crowd of rocks) crowd.clear();
    for (const { x, z, size, turnX, turnZ, spinX } of battle.rocks) {
      // The shape follows from the rock's own spinX, not its index, so a rock does not change
      // shape when another leaves the list. A spinX of -0.5 gives 1.5, rounded down to shape 1.
      const { place, add } = rocks[Math.floor(3 * Math.abs(spinX)) % 3] as Crowd;
      place.position.set(x, 0, z);
      place.rotation.set(turnX, 0, turnZ);
      place.scale.setScalar(size);
      add();
    }
    drawShots(battle.shots, shots);
    drawShots(battle.missiles, missiles);
    drawBullets(battle.bullets, battle.clock);
    drawHalos(battle);
    drawCarrier(battle, dt);
    drawTokens(battle);
  };
}
