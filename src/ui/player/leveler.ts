// Sends the sound of picture elements through the levelling processor.
import { type Order, PROCESSOR, WORKLET } from './levelling.ts';

interface Line {
  source: MediaElementAudioSourceNode;
  leveler: AudioWorkletNode;
}

const RESUME_MS = 1000;

/** The engine lets an element's sound be taken once, for good. No line yet while it is being laid. */
const lines = new WeakMap<HTMLMediaElement, Line | null>();

let graph: Promise<AudioContext> | undefined;

async function openGraph(): Promise<AudioContext> {
  const context = new AudioContext({ latencyHint: 'playback' });
  // An element whose sound goes into a halted graph stands still.
  context.addEventListener('statechange', () => {
    if (context.state !== 'running') context.resume().catch(() => {});
  });
  const url = URL.createObjectURL(new Blob([WORKLET], { type: 'text/javascript' }));
  await context.audioWorklet.addModule(url).finally(() => URL.revokeObjectURL(url));
  return context;
}

async function isRunning(context: AudioContext): Promise<boolean> {
  if (context.state !== 'running') {
    const late = new Promise((next) => setTimeout(next, RESUME_MS));
    await Promise.race([context.resume().catch(() => {}), late]);
  }
  return context.state === 'running';
}

async function lay(element: HTMLMediaElement): Promise<Line | undefined> {
  graph ??= openGraph();
  const context = await graph;
  // While the graph stands, the sound stays outside it: the next channel tries again.
  if (!(await isRunning(context)) || !lines.has(element)) return undefined;
  const leveler = new AudioWorkletNode(context, PROCESSOR, { outputChannelCount: [2] });
  leveler.connect(context.destination);
  const source = context.createMediaElementSource(element);
  source.connect(leveler);
  return { source, leveler };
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
  lay(element).then(
    (line) => (line ? lines.set(element, line) : lines.delete(element)),
    () => lines.delete(element),
  );
}

const tell = (line: Line, order: Order) => line.leveler.port.postMessage(order);

/** A new channel: its loudness is measured afresh. */
export function flush(element: HTMLMediaElement): void {
  const line = lines.get(element);
  if (line) tell(line, 'flush');
}

/** The sound goes past the processor until the next `attach`. */
export function bypass(element: HTMLMediaElement): void {
  const line = lines.get(element);
  if (!line) return;
  line.source.disconnect();
  line.source.connect(line.source.context.destination);
}

/** For an element that plays nothing any more: its processor would otherwise work for ever. */
export function release(element: HTMLMediaElement): void {
  const line = lines.get(element);
  lines.delete(element);
  if (!line) return;
  tell(line, 'end');
  line.source.disconnect();
  line.leveler.disconnect();
}
