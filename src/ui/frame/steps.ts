// Long work in small steps, between which the window draws and answers keys.

/** Half of what a picture lasts. */
const AT_ONCE_MS = 8;

/** Goes on from one `yield` to the next, with a break whenever some time has passed. */
export async function inSteps<Value>(work: Iterator<unknown, Value>): Promise<Value> {
  for (;;) {
    const begin = performance.now();
    let step = work.next();
    while (!step.done && performance.now() - begin < AT_ONCE_MS) step = work.next();
    if (step.done) return step.value;
    await new Promise((next) => setTimeout(next));
  }
}
