// The libraries for streams are most of the program's code, and the window would show nothing before all of it is
// read. So they are a file that comes later.
type Code = typeof import('./librarycode.ts');

const FILE = '/libraries.js';

export let Hls: Code['Hls'];
export let mpegts: Code['mpegts'];
export let workerPath: string;

let loading: Promise<void> | undefined;

async function load(): Promise<void> {
  try {
    ({ Hls, mpegts, workerPath } = (await import(FILE)) as Code);
  } catch {
    // Whoever needs them next tries anew.
    loading = undefined;
  }
}

export const haveLibraries = () => workerPath !== undefined;

/** Resolves when they are there, or can't be read. */
export function loadLibraries(): Promise<void> {
  loading ??= load();
  return loading;
}

/** Goes on as soon as they are there or can't be read: at once, but for the first time. */
export function withLibraries(goOn: () => void): void {
  if (haveLibraries()) goOn();
  else void loadLibraries().then(goOn);
}
