// Long work in small steps, between which the window draws and answers keys.

/** Half of what a picture lasts. */
const AT_ONCE_MS = 8;
/** A window that always has something to draw goes on with the work all the same. */
const LATEST_MS = 50;

/** Whether nobody waits for what is under way. */
let isUnhurried = () => false;

/** While the test given is true, work takes only the moments in which the window has nothing else to do. */
export function takeTimeWhile(test: () => boolean): void {
  isUnhurried = test;
}

/** Lets the window do what is due, and tells how long the next steps may take. */
const nextTurn = () =>
  new Promise<number>((begin) => {
    if (isUnhurried()) {
      requestIdleCallback(
        (moment) => begin(moment.didTimeout ? AT_ONCE_MS : Math.min(moment.timeRemaining(), AT_ONCE_MS)),
        { timeout: LATEST_MS },
      );
      return;
    }
    // A timer comes milliseconds late. The tests of rules run where there is nothing better.
    if (globalThis.scheduler) void scheduler.postTask(() => begin(AT_ONCE_MS));
    else setTimeout(begin, 0, AT_ONCE_MS);
  });

/** Goes on from one `yield` to the next, with a break whenever some time has passed. */
export async function inSteps<Value>(work: Iterator<unknown, Value>): Promise<Value> {
  for (let length = AT_ONCE_MS; ; length = await nextTurn()) {
    const begin = performance.now();
    let step = work.next();
    while (!step.done && performance.now() - begin < length) step = work.next();
    if (step.done) return step.value;
  }
}

/** Does it all without a break. */
export function atOnce<Value>(work: Iterator<unknown, Value>): Value {
  let step = work.next();
  while (!step.done) step = work.next();
  return step.value;
}

/** Finds what passes a test, one look a step. */
export function* passing<Item>(
  items: readonly Item[],
  passes: (item: Item) => boolean,
): Generator<undefined, Item[]> {
  const found: Item[] = [];
  for (const item of items) {
    if (passes(item)) found.push(item);
    yield;
  }
  return found;
}
