// The keys for music. Some systems send one press twice: as a key, and as an action to whatever plays.

const SAME_PRESS_MS = 300;

type Way = 'key' | 'action';

/** What is done at each press, once, whichever of the two ways comes first. */
export function oncePerPress(act: () => void): Record<Way, () => void> {
  let last: { way: Way; time: number } | undefined;
  const by = (way: Way) => () => {
    const time = performance.now();
    if (last && last.way !== way && time - last.time < SAME_PRESS_MS) return;
    last = { way, time };
    act();
  };
  return { key: by('key'), action: by('action') };
}
