// Dragging pieces from the tray onto the board, with a mouse or a finger.
import { Box3, type Camera, Plane, Raycaster, Vector2, Vector3 } from 'three';
import { TOUCH } from '../three/kit3d.ts';
import { carried, type Hand } from './hand.ts';
import type { Layout } from './layout.ts';
import { type Game, shapeOf } from './rules.ts';

/** Above a finger, so that the piece can be seen. */
const LIFT = TOUCH ? 2.2 : 0;
const BOARD = new Plane(new Vector3(0, 1, 0), -0.6);
/** Round a piece that lies in the tray, as small as it is there. */
const [ROOM, SMALL] = [1.2, 0.6];

interface Pointed {
  hand: Hand;
  game(): Game;
  /** Where pieces can be taken from now. */
  tray(): Layout['tray'];
  taken(): void;
  drop(slot: number, row: number, column: number): void;
}

export function listenToPointer(camera: Camera, { hand, game, tray, taken, drop }: Pointed): void {
  const ray = new Raycaster();
  const [spot, box, middle, size] = [new Vector2(), new Box3(), new Vector3(), new Vector3()];
  const aim = ({ clientX, clientY }: PointerEvent) => {
    spot.set((2 * clientX) / innerWidth - 1, 1 - (2 * clientY) / innerHeight);
    ray.setFromCamera(spot, camera);
    return ray.ray;
  };

  addEventListener('pointerdown', (event) => {
    const { target, pointerId } = event;
    if (!(target instanceof Element) || target.closest('button') || hand.dragged) return;
    const line = aim(event);
    const slot = tray().findIndex(({ x, z }, slot) => {
      const piece = game().tray[slot];
      if (!piece) return false;
      const { w, h } = shapeOf(piece);
      box.setFromCenterAndSize(middle.set(x, 0.4, z), size.set(w + ROOM, 1, h + ROOM).multiplyScalar(SMALL));
      return line.intersectsBox(box);
    });
    if (slot < 0) return;
    hand.held = undefined;
    hand.dragged = { slot, pointer: pointerId };
    hand.focus = slot;
    // The piece follows beyond the window's edge, too.
    target.setPointerCapture(pointerId);
    taken();
  });
  addEventListener('pointermove', (event) => {
    const { dragged } = hand;
    if (dragged?.pointer !== event.pointerId) return;
    const at = aim(event).intersectPlane(BOARD, middle);
    if (at) dragged.at = { x: at.x, z: at.z - LIFT };
  });
  addEventListener('pointerup', ({ pointerId }) => {
    if (hand.dragged?.pointer !== pointerId) return;
    const to = carried(hand, game());
    hand.dragged = undefined;
    if (to) drop(to.slot, to.row, to.column);
  });
  addEventListener('pointercancel', ({ pointerId }) => {
    if (hand.dragged?.pointer === pointerId) hand.dragged = undefined;
  });
}
