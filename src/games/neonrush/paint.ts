// The colours of the district, shared by all that is lit by them. They flow from one district into the next.
import { Color } from 'three';
import { DISTRICTS, districtAt } from './districts.ts';

const PARTS = ['sunA', 'sunB', 'sky', 'grid'] as const;

export interface Paint extends Readonly<Record<(typeof PARTS)[number], Color>> {
  /** At once, or flowing there from now on. */
  setDistrict(index: number, atOnce: boolean): void;
  step(dt: number): void;
}

export function makePaint(): Paint {
  const colours = DISTRICTS.map((district) => PARTS.map((part) => new Color(...district[part])));
  const now = PARTS.map(() => new Color());
  let wanted = colours[0] as Color[];

  function flow(share: number): void {
    for (const [part, colour] of now.entries()) colour.lerp(wanted[part] as Color, share);
  }

  const [sunA, sunB, sky, grid] = now as [Color, Color, Color, Color];
  return {
    ...{ sunA, sunB, sky, grid },
    setDistrict(index, atOnce) {
      wanted = colours[DISTRICTS.indexOf(districtAt(index))] as Color[];
      if (atOnce) flow(1);
    },
    step: (dt) => flow(Math.min(1, 1.2 * dt)),
  };
}
