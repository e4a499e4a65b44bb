// Hears how loud each band of the music is. The sound itself plays past it, whatever becomes of the measuring.
import { BANDS } from './levels.ts';

const [LOWEST, HIGHEST] = [45, 11_000];
const WINDOW = 2048;
/** What is heard as silence, and as loud. High notes carry less, so they count more. */
const [SILENCE_DB, LOUD_DB, TILT_DB] = [-78, -24, 22];
/** The loudest of late fills the bars; this much of it is forgotten at each look. */
const FORGOTTEN = 0.002;
const LEAST_LOUDNESS = 0.35;

/** Gives the bands' loudness, 0 to 1, at each moment; nothing while it can't be measured. */
export function listenTo(audio: HTMLAudioElement): () => Float32Array | undefined {
  const heard = new Float32Array(BANDS);
  let graph: AudioContext | undefined;
  let analyser: AnalyserNode | undefined;
  let source: MediaStreamAudioSourceNode | undefined;
  let spectrum = new Float32Array(0);
  let loudest = 1;

  function connect(): void {
    source?.disconnect();
    source = undefined;
    // Each stream that begins is a new track.
    const stream = audio.captureStream();
    if (!stream.getAudioTracks().length) return;
    if (!graph || !analyser) {
      graph = new AudioContext({ latencyHint: 'playback' });
      analyser = new AnalyserNode(graph, { fftSize: WINDOW, smoothingTimeConstant: 0.55 });
      spectrum = new Float32Array(analyser.frequencyBinCount);
    }
    source = graph.createMediaStreamSource(stream);
    source.connect(analyser);
  }
  audio.addEventListener('playing', () => {
    try {
      connect();
    } catch {
      // The bars have a beat of their own.
    }
  });

  return () => {
    if (!source || !analyser || !graph) return undefined;
    analyser.getFloatFrequencyData(spectrum);
    const binOf = (band: number) =>
      (LOWEST * (HIGHEST / LOWEST) ** (band / BANDS) * WINDOW) / graph!.sampleRate;
    let most = 0;
    for (let band = 0; band < BANDS; band += 1) {
      const from = Math.floor(binOf(band));
      const to = Math.max(from + 1, Math.floor(binOf(band + 1)));
      let loud = Number.NEGATIVE_INFINITY;
      for (let bin = from; bin < to; bin += 1) loud = Math.max(loud, spectrum[bin]!);
      const part = (loud + (TILT_DB * band) / BANDS - SILENCE_DB) / (LOUD_DB - SILENCE_DB);
      heard[band] = Math.min(1.4, Math.max(0, part)) ** 1.6;
      most = Math.max(most, heard[band]!);
    }
    // Not a sound: it can't be measured here, or the station is silent.
    if (!most) return undefined;
    loudest = Math.max(most, LEAST_LOUDNESS, loudest * (1 - FORGOTTEN));
    for (let band = 0; band < BANDS; band += 1) heard[band]! /= loudest;
    return heard;
  };
}
