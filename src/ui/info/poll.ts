// Loads a value now and again and again, and never lets go of a good one.
import { MINUTE } from '../frame/util.ts';

/** As long as nothing has come at all. */
const FIRST_MS = 5 * MINUTE;

const isSomething = (value: unknown) =>
  value !== undefined && value !== null && !(Array.isArray(value) && !value.length);

/**
 * Gives the receiver each value that loads: a failure, nothing and an empty list are passed over. Returns what ends
 * it; a value that is on its way by then is dropped.
 */
export function poll<Value>(
  load: () => Promise<Value>,
  period: number,
  receive: (value: NonNullable<Value>) => void,
): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isOver = false;
  let hadValue = false;
  const run = async () => {
    const value = await load().catch(() => undefined);
    if (isOver) return;
    const isNew = isSomething(value);
    hadValue ||= isNew;
    timer = setTimeout(run, hadValue ? period : FIRST_MS);
    if (isNew) receive(value as NonNullable<Value>);
  };
  void run();
  return () => {
    isOver = true;
    clearTimeout(timer);
  };
}
