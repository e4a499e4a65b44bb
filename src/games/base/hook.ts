// What a game's page shows to whoever watches or drives it from outside.

/** Puts an object of that name on the page: parts to read, worked out whenever they are asked for, and calls. */
export function openHook(
  name: string,
  parts: Readonly<Record<string, () => unknown>>,
  calls: Readonly<Record<string, (...values: never[]) => unknown>>,
): void {
  const hook = { ...calls };
  for (const [part, get] of Object.entries(parts)) Object.defineProperty(hook, part, { get });
  Object.assign(window, { [name]: hook });
}
