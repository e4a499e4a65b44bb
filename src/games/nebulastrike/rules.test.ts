/*
 * Plays battles without a screen and compares their state and the told happenings with exact
 * numbers. A test starts a battle, changes fields on it directly, steps it in sixtieths of a
 * second and then looks at the same object, which the helpers share. `play` gives a full run from
 * its first intro, and `duel` builds on it for a fight on an empty field. Enemies have to be added
 * to a duel before its first step, because an empty field ends the wave.
 */
import { describe, expect, it } from 'vitest';
import { chanceOf } from '../base/chance.ts';
import type { Battle, Enemy, Happening, Kind } from './battle.ts';
import { addEnemy, destroyEnemy, startDive } from './enemies.ts';
import { revive, type Start, skipTo, startRun, startWaveIntro, updateWorld } from './rules.ts';
import { dropPowerUp } from './tokens.ts';
import { useBomb } from './weapons.ts';

const WIDE = { W: 11.5, zTop: -16.7, zBot: 6.5 };

/** A run on a clock of its own, with what it tells. */
function play(start: Start = {}, changes: Partial<Battle> = {}, field = WIDE) {
  const told: Happening[] = [];
  const battle = startRun(start, { ...field }, chanceOf('test'), (happening) => void told.push(happening));
  // The first intro is told here, before `changes` are laid over the battle; a `phase` of 'fight'
  // among them therefore skips the intro and the building of the wave.
  startWaveIntro(battle);
  Object.assign(battle, changes);
  let clock = 0;
  // Steps until the time is up or `until` holds, which is asked before each step. The clock goes
  // on from one call to the next. Running out of time raises nothing, so the test has to check
  // what it waited for.
  function run(seconds: number, until: () => boolean = () => false): void {
    for (const end = clock + seconds; clock < end && !until(); ) {
      clock += 1 / 60;
      updateWorld(battle, 1 / 60, clock);
    }
  }
  const count = (what: Happening['what']) => told.filter((happening) => happening.what === what).length;
  return { battle, run, count };
}

/** In a fight where only what a test adds is there. */
function duel(start: Start = {}, changes: Partial<Battle> = {}) {
  const game = play(start, { phase: 'fight', safe: 0, cooldown: 99, diveIn: 99, ...changes });
  const add = (kind: Kind, x: number, z: number): Enemy => addEnemy(game.battle, kind, x, z);
  return { ...game, add };
}

/** From the top: how many, and of which kinds. */
const rowsOf = ({ enemies }: Battle): string[] =>
  [...new Set(enemies.map(({ sz }) => sz))].map((z) => {
    const row = enemies.filter(({ sz }) => sz === z);
    return `${row.length} ${[...new Set(row.map(({ type }) => type))].sort()}`;
  });

describe('whole runs, flown by the auto-pilot', () => {
  it.each<[string, Start, number]>([
    ['an adventure level', { mode: 'adv', level: 1 }, 3],
    ['a level with a carrier', { mode: 'adv', level: 5 }, 4],
    ['a daily mission', { mode: 'daily', day: '2027-01-15' }, 6],
  ])('%s is won', (_, start, waves) => {
    const { battle, run, count } = play(start, { bot: true, god: true });
    run(600, () => battle.state !== 'play');
    // The index ends one past the last wave: three waves tell their intros at 0, 1 and 2, and the
    // end of the third raises the index to 3 without another intro.
    expect([battle.state, battle.index, count('intro'), count('over')]).toEqual(['won', waves, waves, 1]);
    expect(battle.enemies).toEqual([]);
  });

  it('arcade reaches its bonus stage and gives ships for its score', () => {
    const { battle, run, count } = play({ mode: 'arcade' }, { bot: true, god: true });
    run(900, () => battle.index === 8);
    expect([battle.index, count('bonus stage done'), count('carrier comes')]).toEqual([8, 2, 0]);
    // Five groups of six flyers; the count stays until the next bonus stage is built.
    expect(battle.bonusSent).toBe(30);
    expect(count('extra ship')).toBeGreaterThan(0);
    expect([battle.bombs, battle.tokens]).toEqual([0, []]);
  });

  it('the classic run goes on past its carriers, and ends without help', () => {
    const long = play({}, { bot: true, god: true });
    long.run(900, () => long.battle.index === 10);
    expect([long.battle.carriers, long.battle.sector.name]).toEqual([2, 'SOLAR STORM']);
    // Nobody steers here and `god` is off, so the ship stands still until its three lives are
    // gone.
    const short = play();
    short.run(600, () => short.battle.state === 'lost');
    expect([short.battle.state, short.battle.livesLost]).toEqual(['lost', 3]);
  });
});

describe('waves', () => {
  it('grow from two rows of drones to four rows and a carrier', () => {
    const { battle, run } = play();
    // Index 4 is left out because a carrier comes there, which is checked further down.
    const seen = [0, 1, 2, 3, 5].map((index) => {
      skipTo(battle, index);
      run(3, () => battle.phase === 'fight');
      return rowsOf(battle);
    });
    expect(seen).toEqual([
      ['9 drone', '9 drone'],
      ['9 stinger', '9 stinger'],
      ['7 stinger', '9 stinger', '9 drone,splitter'],
      ['7 warden', '9 stinger', '9 drone,splitter'],
      ['7 warden', '9 stinger', '9 drone,splitter', '9 drone,splitter'],
    ]);
    expect([battle.rocks.length, battle.sector.name]).toEqual([4, 'FROST RINGS']);
    skipTo(battle, 4);
    run(3, () => battle.carrier !== undefined);
    expect([battle.carrier?.max, battle.enemies, battle.sector.name]).toEqual([260, [], 'NEBULA GATE']);
  });

  it('are the same for everyone on a day, and narrower in a narrow window', () => {
    const ways = (day: string, field = WIDE) => {
      const { battle, run } = play({ mode: 'daily', day }, {}, field);
      run(2);
      return battle.enemies.map(({ type, path }) => [type, ...path]);
    };
    expect(ways('2027-01-15')).toEqual(ways('2027-01-15'));
    expect(ways('2027-01-15')).not.toEqual(ways('2027-01-16'));
    expect(ways('2027-01-15', { W: 6.9, zTop: -24.6, zBot: 10.6 })).toHaveLength(3 + 5 + 5);
  });

  it('pay for no hit, but not when a shield took one', () => {
    // A drone in formation pays 100, and the wave without a hit adds 1000. The index rises to 1 in
    // both cases.
    for (const [waveHit, score] of [
      [false, 1100],
      [true, 100],
    ] as const) {
      const { battle, run, add } = duel({}, { waveHit });
      destroyEnemy(battle, add('drone', 0, -10));
      run(0.1);
      expect([battle.score, battle.index]).toEqual([score, 1]);
    }
  });
});

describe('the fight', () => {
  it('pays double for divers, and a splitter leaves two that dive', () => {
    const { battle, add } = duel();
    const splitter = add('splitter', 0, -10);
    startDive(battle, splitter);
    destroyEnemy(battle, splitter);
    // The second call must pay nothing: a diving splitter gives 2 * 200 = 400 once, and leaves two
    // drones, not four.
    destroyEnemy(battle, splitter);
    expect([battle.score, battle.enemies.map(({ type, st, free }) => [type, st, free])]).toEqual([
      400,
      [
        ['drone', 'dive', true],
        ['drone', 'dive', true],
      ],
    ]);
  });

  it('a rammed enemy pays and costs the shield first, then a ship', () => {
    const { battle, run, add, count } = duel({}, { shield: 5, power: 3 });
    const { x, z } = battle.ship;
    // Far off to the side, the warden keeps the field from being empty, which would end the wave.
    add('warden', 9, -12);
    add('drone', x, z);
    run(0.05);
    expect([battle.score, battle.shield, battle.lives, battle.waveHit]).toEqual([100, 0, 3, true]);
    // The lost shield left one second of `safe`, so this ram pays 100 but costs nothing.
    add('drone', x, z);
    run(0.5);
    expect([battle.score, battle.lives]).toEqual([200, 3]);
    // Outlasts that second, so the next ram takes a ship and one step of power, from 3 to 2.
    run(1);
    add('drone', x, z);
    run(0.05);
    expect([battle.lives, battle.power, count('ship lost')]).toEqual([2, 2, 1]);
  });

  it('a Nova bomb clears all but those still waiting and the drones that a splitter leaves', () => {
    const { battle, add } = duel();
    add('splitter', 0, -10);
    add('warden', 3, -10);
    add('drone', 5, -10).st = 'wait';
    battle.bullets.count = 40;
    useBomb(battle);
    expect([
      battle.bombs,
      battle.bullets.count,
      battle.enemies.map(({ type, st }) => `${type} ${st}`),
    ]).toEqual([1, 0, ['drone wait', 'drone dive', 'drone dive']]);
  });

  it('a carrier takes its escorts with it, and the next one pays more', () => {
    const { battle, run, add } = duel(
      {},
      { wave: { d: 5, boss: true, bonus: false }, index: 4, carriers: 1 },
    );
    add('drone', 0, -5);
    run(0.02);
    skipTo(battle, 4);
    run(6, () => battle.carrier !== undefined && battle.carrier.patT < 3);
    startDive(battle, add('drone', 5, -12));
    const { score } = battle;
    // `useBomb` spends a bomb, so one is handed back before each pass until the carrier's `hp` is
    // gone.
    while (battle.carrier?.hp) {
      battle.bombs = 1;
      useBomb(battle);
    }
    run(3, () => !battle.carrier);
    // 200 for the diving drone, twice its 100, and 10,000 for the carrier.
    expect(battle.score - score).toBe(200 + 10_000);
    expect(battle.tokens.map(({ k }) => k)).toEqual(['W', 'B']);
  });

  it('gives five hundred points for more power than there is', () => {
    const { battle, run, add } = duel({}, { power: 5, missileIn: 99 });
    add('warden', 9, -12);
    dropPowerUp(battle, battle.ship.x, battle.ship.z, 'W');
    run(0.05);
    expect([battle.score, battle.power, battle.tokens]).toEqual([500, 5, []]);
  });
});

describe('the end', () => {
  it('comes once when the last ship and the last enemy die together; the level is won after the revive', () => {
    const { battle, run, add, count } = duel({ mode: 'adv', level: 1 }, { index: 2, lives: 1 });
    add('drone', battle.ship.x, battle.ship.z);
    // The ram leaves neither lives nor enemies. `endWave` holds back while the ship is dying, so
    // after 1.3 seconds the run is lost; after the revive the still empty field ends the last
    // wave, and the win is told as a second 'over'.
    run(5);
    expect([battle.state, count('over')]).toEqual(['lost', 1]);
    expect(revive(battle)).toBe(true);
    run(5);
    expect([battle.state, battle.lives, count('over')]).toEqual(['won', 2, 2]);
    expect(revive(battle)).toBe(false);
  });
});
