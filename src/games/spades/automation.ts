// Flags that automated runs set on the page, and the list in which they find how the matches went.

interface Automated {
  /** The viewer's seat plays by itself, and screens press their own buttons. */
  __auto?: boolean;
  /** Nobody watches: everything takes a twentieth of its time. */
  __fast?: boolean;
  __results?: Outcome[];
}

export interface Outcome {
  won: boolean;
  scores: readonly number[];
  hands: number;
}

const page = globalThis as Automated;

export const playsItself = (): boolean => Boolean(page.__auto);
export const isRushed = (): boolean => Boolean(page.__fast);

export function noteOutcome(outcome: Outcome): void {
  page.__results ??= [];
  page.__results.push(outcome);
}
