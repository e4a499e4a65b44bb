// Sends the sound of picture elements through the levelling processor. Each element has an audio graph of its
// own, which ends with its player: the engine keeps all that ever stood in a graph for as long as that one runs.
import { type Order, PROCESSOR, WORKLET } from './levelling.ts';

interface Line {
  graph: AudioContext;
  source: MediaElementAudioSourceNode;
  leveler: AudioWorkletNode;
}

/** Time for the processor to end: a graph that closes over a working one is never let go. */
const ENDING_MS = 500;

/** The engine lets an element's sound be taken once, for good. No line yet while it is being laid. */
const lines = new WeakMap<HTMLMediaElement, Line | null>();

let module: string | undefined;

async function connect(element: HTMLMediaElement, graph: AudioContext): Promise<Line | undefined> {
  module ??= URL.createObjectURL(new Blob([WORKLET], { type: 'text/javascript' }));
  await graph.audioWorklet.addModule(module);
  // Sound that goes into a halted graph holds its picture up: until the graph runs, it stays outside.
  await graph.resume();
  if (!lines.has(element)) return undefined;
  graph.addEventListener('statechange', () => {
    if (graph.state === 'suspended') graph.resume().catch(() => {});
  });
  const leveler = new AudioWorkletNode(graph, PROCESSOR, { outputChannelCount: [2] });
  leveler.connect(graph.destination);
  const source = graph.createMediaElementSource(element);
  source.connect(leveler);
  return { graph, source, leveler };
}

async function lay(element: HTMLMediaElement): Promise<void> {
  // Making a graph holds the page up, so the stream's request goes out before. The first one waits for the
  // picture: while the engine's sound doesn't run yet, it would take as long as the picture itself.
  const isPlaying = !element.paused && element.readyState > element.HAVE_CURRENT_DATA;
  await new Promise((next) => {
    if (module || isPlaying) setTimeout(next);
    else element.addEventListener('playing', next, { once: true });
  });
  if (!lines.has(element)) return;
  const graph = new AudioContext({ latencyHint: 'playback' });
  const line = await connect(element, graph).catch(() => undefined);
  if (line) lines.set(element, line);
  else {
    lines.delete(element);
    void graph.close();
  }
}

/** Levels the element's sound from now on. Whatever goes wrong, the sound plays on unchanged. */
export function attach(element: HTMLMediaElement): void {
  const line = lines.get(element);
  if (line) {
    line.source.disconnect();
    line.source.connect(line.leveler);
  }
  if (lines.has(element)) return;
  lines.set(element, null);
  void lay(element);
}

function tell(element: HTMLMediaElement, order: Order): void {
  lines.get(element)?.leveler.port.postMessage(order);
}

/** A new channel: its loudness is measured afresh. */
export const flush = (element: HTMLMediaElement): void => tell(element, 'flush');

/** The sound goes past the processor until the next `attach`. */
export function bypass(element: HTMLMediaElement): void {
  const line = lines.get(element);
  if (!line) return;
  line.source.disconnect();
  line.source.connect(line.graph.destination);
}

/** For an element that plays nothing any more. */
export function release(element: HTMLMediaElement): void {
  const line = lines.get(element);
  tell(element, 'end');
  lines.delete(element);
  line?.source.disconnect();
  if (line) setTimeout(() => void line.graph.close(), ENDING_MS);
}
