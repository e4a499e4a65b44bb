// Gets ready what the viewer may open next, once nobody presses anything: its first opening is as quick as the others.
import { state } from '../channels/channels.ts';
import { channels as ownChannels } from '../channels/own.ts';
import { takeTimeWhile } from '../frame/steps.ts';
import { quiet } from '../frame/unasked.ts';
import { loadSources } from '../guide/sources.ts';
import { load as loadLibrary } from '../library/load.ts';
import { recent } from '../library/saved.ts';

/** The first channel's picture comes before all of it. */
const BEGIN_MS = 5000;

const READY: readonly (() => Promise<unknown>)[] = [
  // The others' programmes all stand in one file.
  () => loadSources(ownChannels(), Date.now()),
  // Its lists are large: only whoever is in the middle of a film or a series needs them soon.
  async () => recent().length && loadLibrary(state.showMta),
];

/** While the home screen shows, the work takes only its idle moments. What covers the screen may be waiting for it. */
export async function getReady(isHomeShown: () => boolean): Promise<void> {
  await new Promise((done) => setTimeout(done, BEGIN_MS));
  takeTimeWhile(isHomeShown);
  for (const prepare of READY) {
    await quiet();
    // Whoever opens it then tries again.
    await prepare().catch(() => {});
  }
}
