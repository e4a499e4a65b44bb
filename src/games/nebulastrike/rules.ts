// A run from its first wave to its result, one step after the other.
import type { Random } from '../base/chance.ts';
import { type Battle, CAPACITY, clearField, type Field, type Kind, makeShots, type Tell } from './battle.ts';
import { spawnCarrier, stepCarrier } from './carrier.ts';
import { addEnemy, scheduleDives, sendIn, stepEnemies, swayFormation } from './enemies.ts';
import { buildFormation } from './formation.ts';
import { stepRocks } from './rocks.ts';
import { autoPilot, moveShip } from './ship.ts';
import { stepTokens } from './tokens.ts';
import { endlessWave, type Mode, SECTORS, sectorIndex, waveList } from './waves.ts';
import { fireWeapons, stepBullets, stepShots } from './weapons.ts';

const INTRO_S = 1.9;
const WON_S = 0.9;
const BONUS_GROUPS: readonly Kind[] = ['drone', 'stinger', 'drone', 'warden', 'stinger'];
const BONUS_GROUP = 6;

export interface Start {
  mode?: Mode;
  level?: number;
  day?: string;
}

/**
 * Only builds the battle and tells nothing. `startWaveIntro` has to follow, or the first wave
 * comes without its 'intro' being told.
 */
export function startRun(
  { mode = 'classic', level = 1, day = '' }: Start,
  field: Field,
  random: Random,
  tell: Tell,
): Battle {
  const course = { mode, level, day };
  const waves = waveList(course);
  const battle: Battle = {
    ...course,
    ...{ field, random, tell, clock: 0, state: 'play', endIn: 0 },
    ship: { x: 0, z: field.zBot - 3, vx: 0, vz: 0 },
    steer: { x: 0, z: 0, fire: false },
    ...{ score: 0, lives: 3, power: 1, bombs: mode === 'arcade' ? 0 : 2, shield: 0, safe: 2, livesLost: 0 },
    ...{ canRevive: true, nextShip: 20_000, cooldown: 0, missileIn: 0 },
    ...{ index: 0, waveList: waves, wave: waves?.[0] ?? endlessWave(course, 0) },
    sector: SECTORS[sectorIndex(course, 0)]!,
    ...{
      phase: 'intro',
      introIn: INTRO_S,
      waveHit: false,
      diveIn: 0,
      carriers: 0,
      bonusDown: 0,
      bonusSent: 0,
    },
    sway: { x: 0, z: 0 },
    ...{ enemies: [], rocks: [], tokens: [], carrier: undefined },
    shots: makeShots(CAPACITY.shots),
    missiles: makeShots(CAPACITY.missiles),
    bullets: makeShots(CAPACITY.bullets),
    ...{ god: false, bot: false },
  };
  return battle;
}

export function startWaveIntro(battle: Battle): void {
  const { index, waveList } = battle;
  // Without a list the wave is made from the index, so such a run has no last one.
  battle.wave = waveList?.[index] ?? endlessWave(battle, index);
  battle.sector = SECTORS[sectorIndex(battle, index)]!;
  battle.phase = 'intro';
  battle.introIn = INTRO_S;
  battle.tell({ what: 'intro' });
}

/** Flyers that cross the field in five groups and never shoot. */
function buildBonusStage(battle: Battle): void {
  const { W, zTop, zBot } = battle.field;
  const mid = (zTop + zBot) / 2;
  // Waypoints as x and z in turn. With W 11.5, zTop -16.7 and zBot 6.5 the middle is -5.1, and the
  // last group goes from (-15.5, -1.1) by (-2.3, -22.7) and (2.3, 6.5) to (15.5, -11.1).
  const last = [-W - 4, mid + 4, -0.2 * W, zTop - 6, 0.2 * W, zBot, W + 4, mid - 6];
  battle.bonusDown = battle.bonusSent = 0;
  for (const [group, kind] of BONUS_GROUPS.entries()) {
    // Groups come in from the left and the right in turn, the first from the left, and `across` is
    // mirrored by this sign.
    const s = group % 2 ? 1 : -1;
    const across = [
      s * (W + 4),
      zTop - 2,
      -0.9 * s * W,
      zBot - 3,
      0.9 * s * W,
      mid - 2,
      -s * (W + 5),
      zTop - 4,
    ];
    for (let member = 0; member < BONUS_GROUP; member += 1) {
      const flyer = addEnemy(battle, kind, 0, 0);
      Object.assign(flyer, { hp: 1, free: true, bonus: true });
      // The third argument sets the flyers apart: 0 for the first, 2.6 * 4 + 0.22 * 5 = 11.5 for
      // the last. The six of a group lie within 1.1, well before the next group.
      sendIn(flyer, group === BONUS_GROUPS.length - 1 ? last : across, 2.6 * group + 0.22 * member, 4.2);
      battle.bonusSent += 1;
    }
  }
  battle.diveIn = 999;
  battle.cooldown = 0;
}

function buildWave(battle: Battle): void {
  // Reset at the end of the intro, so a hit taken during the intro does not cost the new wave its
  // points.
  battle.waveHit = false;
  if (battle.wave.boss) spawnCarrier(battle);
  else if (battle.wave.bonus) buildBonusStage(battle);
  else buildFormation(battle);
}

function endWave(battle: Battle): void {
  const { wave, waveList } = battle;
  // An endless run has no list, so the comparison with undefined is false and its waves never run
  // out.
  const isLast = battle.index + 1 === waveList?.length;
  // A ship that is just being lost ends the run; what it left is won when it comes back.
  if (isLast && battle.state === 'dying') return;
  if (wave.bonus) {
    // Pays only when as many flyers are counted down as were sent, 30 of 30; 29 bring nothing
    // here.
    if (battle.bonusDown === battle.bonusSent) battle.score += 10_000;
    battle.tell({ what: 'bonus stage done' });
  } else if (!wave.boss && !battle.waveHit) {
    battle.score += 1000;
    battle.tell({ what: 'clean wave' });
  }
  battle.rocks.length = 0;
  battle.index += 1;
  if (!isLast) {
    startWaveIntro(battle);
    return;
  }
  battle.phase = 'done';
  battle.endIn = WON_S;
  // In 'done' the shots no longer move, so they are taken away instead of hanging in the view.
  battle.shots.count = battle.missiles.count = battle.bullets.count = 0;
}

function stepPhase(battle: Battle, dt: number): void {
  if (battle.phase === 'fight') {
    if (!battle.enemies.length && !battle.carrier) endWave(battle);
    return;
  }
  battle.introIn -= dt;
  if (battle.introIn > 0) return;
  battle.phase = 'fight';
  buildWave(battle);
}

/**
 * Counts down `endIn`, which a lost last ship sets to 1.3 seconds and a won last wave to 0.9.
 * `updateWorld` returns early once the state is 'lost' or 'won', so 'over' comes once for each
 * end. A lost field stays as it is, since `revive` goes on from there.
 */
function end(battle: Battle, dt: number): void {
  battle.endIn -= dt;
  if (battle.endIn > 0) return;
  battle.state = battle.state === 'dying' ? 'lost' : 'won';
  if (battle.state === 'won') clearField(battle);
  battle.tell({ what: 'over' });
}

export function updateWorld(battle: Battle, dt: number, clock: number): void {
  if (dt <= 0) return;
  battle.clock = clock;
  if (battle.state === 'play') {
    if (battle.bot) autoPilot(battle);
    moveShip(battle, dt);
    if (battle.phase !== 'done') fireWeapons(battle, dt);
    battle.safe = Math.max(0, battle.safe - dt);
    battle.shield = Math.max(0, battle.shield - dt);
  }
  if (battle.state === 'lost' || battle.state === 'won') return;
  if (battle.phase !== 'done') {
    // The phase goes first, so a wave built now moves in the same step, and one cleared by the
    // steps below ends in the next.
    stepPhase(battle, dt);
    swayFormation(battle);
    scheduleDives(battle, dt);
    stepEnemies(battle, dt);
    stepRocks(battle, dt);
    stepCarrier(battle, dt);
    stepShots(battle, dt);
    stepBullets(battle, dt);
    stepTokens(battle, dt);
  }
  if (battle.state === 'dying' || battle.phase === 'done') end(battle, dt);
}

/** Once in a run: back in with two ships, where it stopped. */
export function revive(battle: Battle): boolean {
  if (!battle.canRevive || battle.state !== 'lost') return false;
  // Phase, wave and enemies are left alone, and `safe` gives three seconds in which `hitPlayer`
  // does nothing.
  Object.assign(battle, { canRevive: false, lives: 2, safe: 3, state: 'play' });
  battle.bullets.count = 0;
  return true;
}

/** For trying things out: that wave begins at once. */
export function skipTo(battle: Battle, index: number): void {
  clearField(battle);
  battle.index = index;
  startWaveIntro(battle);
}

/** Of a finished level. */
export const stars = ({ livesLost }: Battle): number => Math.max(1, 3 - livesLost);
