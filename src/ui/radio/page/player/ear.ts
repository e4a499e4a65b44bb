// Hears how loud each band of the music is. The sound itself plays past it, whatever becomes of the measuring.
import { BANDS } from './levels.ts';

const [LOWEST_HZ, HIGHEST_HZ] = [50, 11_000];
const WINDOW = 2048;
const SILENCE_DB = -90;
/** A band stands here while it sounds as usual; what is louder or softer moves it, this much for each decibel. */
const [USUAL, EACH_DB] = [0.38, 1 / 20];
/** Bands that are usually louder than others stand a little higher. */
const EACH_USUAL_DB = 1 / 130;
/** How quickly a band gets used to what it hears, at each look. */
const HABIT = 0.02;

/** Where each band begins in the spectrum, and the last one ends: they widen, as the steps of a scale do. */
function edgesOf(rate: number): number[] {
  const edges = [1];
  for (let band = 1; band <= BANDS; band += 1) {
    const hertz = LOWEST_HZ * (HIGHEST_HZ / LOWEST_HZ) ** (band / BANDS);
    edges.push(Math.max(edges[band - 1]! + 1, Math.round((hertz * WINDOW) / rate)));
  }
  return edges;
}

/** Gives the bands' loudness, 0 to 1, at each moment; nothing while it can't be measured. */
export function listenTo(audio: HTMLAudioElement): () => Float32Array | undefined {
  const heard = new Float32Array(BANDS);
  /** In decibels. */
  const usual = new Float32Array(BANDS).fill(SILENCE_DB);
  let graph: AudioContext | undefined;
  let analyser: AnalyserNode | undefined;
  let source: MediaStreamAudioSourceNode | undefined;
  let spectrum = new Float32Array(0);
  let edges: readonly number[] = [];

  /** Each station is a track of its own. */
  function connect(stream: MediaStream): void {
    source?.disconnect();
    source = undefined;
    usual.fill(SILENCE_DB);
    if (!graph || !analyser) {
      graph = new AudioContext({ latencyHint: 'playback' });
      analyser = new AnalyserNode(graph, { fftSize: WINDOW, smoothingTimeConstant: 0.4 });
      spectrum = new Float32Array(analyser.frequencyBinCount);
      edges = edgesOf(graph.sampleRate);
    }
    source = graph.createMediaStreamSource(stream);
    source.connect(analyser);
  }
  const stream = audio.captureStream();
  stream.addEventListener('addtrack', ({ track }) => {
    try {
      connect(new MediaStream([track]));
    } catch {
      // The bars have a beat of their own.
    }
  });

  return () => {
    if (!source || !analyser) return undefined;
    analyser.getFloatFrequencyData(spectrum);
    const middle = usual.reduce((sum, loud) => sum + loud, 0) / BANDS;
    let isSound = false;
    for (let band = 0; band < BANDS; band += 1) {
      const loud = Math.max(SILENCE_DB, ...spectrum.subarray(edges[band], edges[band + 1]));
      const before = usual[band]! > SILENCE_DB ? usual[band]! : loud;
      usual[band] = before + (loud - before) * HABIT;
      const height = USUAL + (loud - before) * EACH_DB + (before - middle) * EACH_USUAL_DB;
      heard[band] = loud > SILENCE_DB ? Math.max(0, height) : 0;
      isSound ||= loud > SILENCE_DB;
    }
    // It can't be measured here, or the station is silent.
    return isSound ? heard : undefined;
  };
}
