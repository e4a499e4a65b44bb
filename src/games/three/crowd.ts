// Many of one shape, each at its own place, drawn at one go: a game of hundreds of things costs no more than one thing.
import {
  type BufferGeometry,
  type Camera,
  type Color,
  DynamicDrawUsage,
  Frustum,
  type InstancedBufferAttribute,
  InstancedMesh,
  type Material,
  Matrix4,
  Object3D,
  Sphere,
} from 'three';

export interface Crowd {
  /** What casts and receives shadows. */
  readonly mesh: InstancedMesh;
  /** Set its position, rotation and scale, then `add` one there. */
  readonly place: Object3D;
  /** Takes all away: in each frame, where they move. */
  clear(): void;
  /** More than there is room for are left out. */
  add(colour?: Color): void;
}

interface Place {
  at: Matrix4;
  colour?: Color;
}

/** For each crowd, leaves out what can't be seen. */
const sifts: ((sight: Frustum) => void)[] = [];
const sight = new Frustum();
const view = new Matrix4();
const ball = new Sphere();

/** Before each picture where every shape counts: the engine itself draws a whole crowd or none of it. */
export function siftCrowds(camera: Camera): void {
  camera.updateMatrixWorld();
  sight.setFromProjectionMatrix(view.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse));
  for (const sift of sifts) sift(sight);
}

/** Sends no more to where it is drawn than the first so many, of hundreds that there is room for. */
function firstPart() {
  const part = { start: 0, count: 0 };
  return (attribute: InstancedBufferAttribute, count: number): void => {
    part.count = count * attribute.itemSize;
    // The engine empties the list with each picture.
    if (!attribute.updateRanges.length) attribute.updateRanges.push(part);
    attribute.needsUpdate = true;
  };
}

export function makeCrowd(parent: Object3D, shape: BufferGeometry, material: Material, most: number): Crowd {
  const mesh = new InstancedMesh(shape, material, most);
  mesh.instanceMatrix.setUsage(DynamicDrawUsage);
  mesh.frustumCulled = false;
  mesh.count = 0;
  mesh.visible = false;
  parent.add(mesh);
  shape.computeBoundingSphere();
  const place = new Object3D();
  const all: Place[] = [];
  let count = 0;

  const [matrices, colours] = [firstPart(), firstPart()];

  /** An empty crowd would still cost the engine a draw. */
  function draw(many: number): void {
    mesh.count = many;
    mesh.visible = many > 0;
  }

  function show(index: number, at: Matrix4, colour?: Color): void {
    mesh.setMatrixAt(index, at);
    matrices(mesh.instanceMatrix, index + 1);
    if (!colour) return;
    mesh.setColorAt(index, colour);
    if (mesh.instanceColor) colours(mesh.instanceColor, index + 1);
  }

  sifts.push((sight) => {
    let seen = 0;
    for (let index = 0; index < count; index += 1) {
      const { at, colour } = all[index] as Place;
      ball.copy(shape.boundingSphere as Sphere).applyMatrix4(at);
      if (!sight.intersectsSphere(ball)) continue;
      show(seen, at, colour);
      seen += 1;
    }
    draw(seen);
  });

  return {
    mesh,
    place,
    clear() {
      count = 0;
      draw(0);
    },
    add(colour) {
      if (count === most) return;
      place.updateMatrix();
      all[count] ??= { at: new Matrix4() };
      const one = all[count] as Place;
      one.at.copy(place.matrix);
      one.colour = colour;
      show(count, one.at, colour);
      count += 1;
      draw(count);
    },
  };
}
