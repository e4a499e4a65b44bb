// Sends the sound of picture elements through the levelling processor. Each element has an audio graph of its
// own, which ends with its player: the engine keeps all that ever stood in a graph for as long as that one runs.
import { type Order, PROCESSOR, WORKLET } from './levelling.ts';

interface Line {
  graph: AudioContext;
  source: MediaElementAudioSourceNode;
  leveler: AudioWorkletNode;
}

const RESUME_MS = 1000;
/** Time for the processor to end: a graph that closes over a working one is never let go. */
const ENDING_MS = 500;

/** The engine lets an element's sound be taken once, for good. No line yet while it is being laid. */
const lines = new WeakMap<HTMLMediaElement, Line | null>();

let module: string | undefined;

async function isRunning(graph: AudioContext): Promise<boolean> {
  if (graph.state !== 'running') {
    const late = new Promise((next) => setTimeout(next, RESUME_MS));
    await Promise.race([graph.resume().catch(() => {}), late]);
  }
  return graph.state === 'running';
}

async function lay(element: HTMLMediaElement, graph: AudioContext): Promise<Line | undefined> {
  module ??= URL.createObjectURL(new Blob([WORKLET], { type: 'text/javascript' }));
  await graph.audioWorklet.addModule(module);
  // Sound that goes into a halted graph holds its picture up: it stays outside, and the next channel tries again.
  if (!(await isRunning(graph)) || !lines.has(element)) return undefined;
  graph.addEventListener('statechange', () => {
    if (graph.state === 'suspended') graph.resume().catch(() => {});
  });
  const leveler = new AudioWorkletNode(graph, PROCESSOR, { outputChannelCount: [2] });
  leveler.connect(graph.destination);
  const source = graph.createMediaElementSource(element);
  source.connect(leveler);
  return { graph, source, leveler };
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
  const graph = new AudioContext({ latencyHint: 'playback' });
  lay(element, graph)
    .catch(() => undefined)
    .then((line) => {
      if (line) lines.set(element, line);
      else {
        lines.delete(element);
        void graph.close();
      }
    });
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
