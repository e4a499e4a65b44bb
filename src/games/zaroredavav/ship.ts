// The ship: where the player's hand, or the game itself behind the menu, wants it, and what it shoots.
import type { World } from './losses.ts';
import { FW, SPEED } from './rules.ts';

/** Without a pointer, the keys rule. */
export interface Hand {
  /**
   * In field units, like the ship's x. Undefined hands control to way(), while 0 is a real place.
   */
  pointerX(): number | undefined;
  way(): -1 | 0 | 1;
  fires(): boolean;
}

const EDGE = 6;
const PROTECTED_S = 2.4;
/** Seconds from shot to shot. */
const PAUSE = { demo: 0.34, double: 0.17, plain: 0.2 } as const;

/** Behind the menu the ship moves under one alien after the other, and shoots once it is there. */
function openPilot({ game, random }: World): (dt: number) => { pull: number; fires: boolean } {
  let target = FW / 2;
  let wait = 0;
  return (dt) => {
    const { ship, aliens } = game;
    wait -= dt;
    // During the wait the list is empty, so the pick below gives undefined and the old target
    // stays. The same happens when no alien is in formation, but then the next step tries again.
    const settled = wait > 0 ? [] : aliens.filter(({ alive, mode }) => alive && mode === 'form');
    const alien = settled[Math.floor(settled.length * random())];
    if (alien) {
      target = Kit.clamp(alien.x - 2 + 4 * random(), EDGE, FW - EDGE);
      wait = 1.1 + 1.1 * random();
    }
    const pull = Kit.clamp(5 * (target - ship.x), -0.8 * SPEED, 0.8 * SPEED);
    return { pull, fires: Math.abs(target - ship.x) < 4 };
  };
}

export function openShip(world: World, hand: Hand): (dt: number, alive: boolean) => void {
  const { game, effects } = world;
  const pilot = openPilot(world);

  function fire(): void {
    const { x } = game.ship;
    const isDouble = game.doubleT > 0;
    if (isDouble) game.shots.push({ x: x - 2.7, y: 88 }, { x: x + 2.7, y: 88 });
    else game.shots.push({ x, y: 86 });
    game.rings.push({ x, y: 85.5, t: 0, max: 0.09, r: 3.5, color: '#8ff3ff', flash: true, only: true });
    effects.shot(isDouble);
  }

  function wish(): number {
    const to = hand.pointerX();
    if (to === undefined) return SPEED * hand.way();
    return Kit.clamp(9 * (to - game.ship.x), -1.2 * SPEED, 1.2 * SPEED);
  }

  return (dt, alive) => {
    const { ship } = game;
    const demo = game.state === 'menu';
    // A value of 1e8 or more is never counted down, so such a ship does not come back.
    if (ship.dead > 0 && ship.dead < 1e8) {
      ship.dead -= dt;
      if (ship.dead <= 0) {
        Object.assign(ship, { x: FW / 2, vx: 0, dead: 0, inv: PROTECTED_S });
        effects.shipBack();
      }
    }
    ship.inv = Math.max(0, ship.inv - dt);
    game.doubleT = Math.max(0, game.doubleT - dt);
    // The pilot is asked only behind the menu, so its wait stands still during a game.
    const { pull, fires } = demo ? pilot(dt) : { pull: wish(), fires: hand.fires() };
    // The speed closes a part of the gap each step: 0.2 of it at 1/60 s. The cap at 1 stops a long
    // step from overshooting, as 0.1 s would give 1.2. A dead ship is braked to rest.
    ship.vx += ((alive ? pull : 0) - ship.vx) * Math.min(1, 12 * dt);
    const x = ship.x + ship.vx * dt;
    ship.x = Kit.clamp(x, EDGE, FW - EDGE);
    // At the edge the speed is dropped, so the ship can turn back at once.
    if (x !== ship.x) ship.vx = 0;
    ship.tilt = (0.28 * ship.vx) / SPEED;
    ship.cool -= dt;
    // The pause runs on while nothing is fired, so the first press after a rest shoots at once.
    if (!alive || !fires || ship.cool > 0) return;
    fire();
    ship.cool = demo ? PAUSE.demo : game.doubleT > 0 ? PAUSE.double : PAUSE.plain;
  };
}
