// Every sound is made on the spot from short notes and bursts of noise. One switch mutes all games.
import { NOTES } from '../base/notes.ts';

const MUTED = 'games.muted';
const SILENCE = 0.0001;
const note = (index: number): number => NOTES[Math.min(index, NOTES.length - 1)] as number;

export interface ToneOptions {
  type?: OscillatorType;
  /** Seconds. */
  dur?: number;
  vol?: number;
  /** Seconds from now. */
  at?: number;
  /** The pitch at the end, as a multiple of the first; 0 for a level note. */
  slide?: number;
  attack?: number;
}

export interface NoiseOptions {
  dur?: number;
  vol?: number;
  at?: number;
  /** The filter's frequency, its sharpness, and the frequency at the end as a multiple; 0 keeps it. */
  freq?: number;
  q?: number;
  sweep?: number;
  type?: 'bandpass' | 'highpass' | 'lowpass';
}

interface Output {
  audio: AudioContext;
  master: GainNode;
}

let output: Output | undefined;
let noiseBuffer: AudioBuffer | undefined;
let muted = (() => {
  try {
    return localStorage.getItem(MUTED) === '1';
  } catch {
    return false;
  }
})();

export const isMuted = (): boolean => muted;

export function toggleMute(): boolean {
  muted = !muted;
  try {
    localStorage.setItem(MUTED, muted ? '1' : '0');
  } catch {
    // Then the choice holds for this page only.
  }
  return muted;
}

/** The output, made on first need; none while muted or where there is none. */
export function wake(): Output | undefined {
  if (muted) return undefined;
  try {
    if (!output) {
      const audio = new AudioContext();
      const master = audio.createGain();
      master.gain.value = 0.5;
      master.connect(audio.destination);
      output = { audio, master };
    }
    if (output.audio.state === 'suspended') output.audio.resume().catch(() => {});
  } catch {
    return undefined;
  }
  return output;
}

/** Loudness from nothing to the volume and back; no ramp may end at 0, nor go back in time. */
function envelope(
  { audio, master }: Output,
  start: number,
  attack: number,
  dur: number,
  vol: number,
): GainNode {
  const gain = audio.createGain();
  gain.gain.setValueAtTime(SILENCE, start);
  gain.gain.exponentialRampToValueAtTime(Math.max(SILENCE, vol), start + Math.min(attack, dur));
  gain.gain.exponentialRampToValueAtTime(SILENCE, start + dur);
  gain.connect(master);
  return gain;
}

export function tone(
  freq: number,
  { type = 'sine', dur = 0.15, vol = 0.3, at = 0, slide = 0, attack = 0.005 }: ToneOptions = {},
): void {
  const out = wake();
  if (!out) return;
  const start = out.audio.currentTime + at;
  const oscillator = out.audio.createOscillator();
  oscillator.type = type;
  oscillator.frequency.setValueAtTime(freq, start);
  if (slide) oscillator.frequency.exponentialRampToValueAtTime(Math.max(30, freq * slide), start + dur);
  oscillator.connect(envelope(out, start, attack, dur, vol));
  oscillator.start(start);
  oscillator.stop(start + dur + 0.02);
}

function whiteNoise(audio: AudioContext): AudioBuffer {
  if (noiseBuffer) return noiseBuffer;
  noiseBuffer = audio.createBuffer(1, audio.sampleRate, audio.sampleRate);
  const samples = noiseBuffer.getChannelData(0);
  for (let index = 0; index < samples.length; index += 1) samples[index] = Math.random() * 2 - 1;
  return noiseBuffer;
}

export function noise({
  dur = 0.2,
  vol = 0.2,
  at = 0,
  freq = 1200,
  q = 1,
  sweep = 0,
  type = 'bandpass',
}: NoiseOptions = {}): void {
  const out = wake();
  if (!out) return;
  const start = out.audio.currentTime + at;
  const player = out.audio.createBufferSource();
  player.buffer = whiteNoise(out.audio);
  player.loop = true;
  const filter = out.audio.createBiquadFilter();
  filter.type = type;
  filter.Q.value = q;
  filter.frequency.setValueAtTime(freq, start);
  if (sweep) filter.frequency.exponentialRampToValueAtTime(freq * sweep, start + dur);
  player.connect(filter).connect(envelope(out, start, 0.01, dur, vol));
  player.start(start);
  player.stop(start + dur + 0.05);
}

/** The notes of the scale one after the other, each option the same for all. */
function run(indexes: readonly number[], step: number, options: ToneOptions, octave = 1): void {
  for (const [place, index] of indexes.entries())
    tone(note(index) * octave, { ...options, at: place * step });
}

export const sfx = {
  move: (): void => tone(660, { type: 'triangle', dur: 0.05, vol: 0.08 }),
  pick: (): void => tone(520, { type: 'triangle', dur: 0.09, vol: 0.18, slide: 1.5 }),
  drop(): void {
    tone(150, { dur: 0.16, vol: 0.45, slide: 0.5 });
    noise({ dur: 0.06, vol: 0.12, freq: 2500, q: 0.7 });
  },
  nope(): void {
    tone(140, { type: 'square', dur: 0.12, vol: 0.08 });
    tone(110, { type: 'square', dur: 0.14, vol: 0.08, at: 0.08 });
  },
  /** Higher and longer with more lines at once and with a longer run of clears. */
  clear(lines = 1, combo = 0): void {
    const steps = 3 + Math.min(lines, 4) + Math.min(combo, 3);
    for (let step = 0; step < steps; step += 1) {
      const pitch = note(step + Math.min(combo, 2));
      tone(pitch, { type: 'triangle', dur: 0.22, vol: 0.16, at: step * 0.045 });
      tone(2 * pitch, { dur: 0.12, vol: 0.05, at: step * 0.045 });
    }
    noise({ dur: 0.35, vol: 0.08, freq: 6000, q: 0.5, sweep: 0.4, type: 'highpass' });
  },
  pour(seconds = 0.5): void {
    noise({ dur: seconds, vol: 0.09, freq: 700, q: 2, sweep: 2.2 });
    const gulps = Math.max(2, Math.round(seconds / 0.11));
    for (let gulp = 0; gulp < gulps; gulp += 1) {
      const pitch = 240 + Math.random() * 160 + 25 * gulp;
      tone(pitch, { dur: 0.08, vol: 0.12, slide: 1.8, at: (gulp * seconds) / gulps });
    }
  },
  chime: (): void => run([4, 6, 8], 0.07, { dur: 0.5, vol: 0.14 }),
  win(): void {
    run([0, 2, 4, 5, 7], 0.09, { type: 'triangle', dur: 0.35, vol: 0.18 });
    tone(2 * note(5), { dur: 0.9, vol: 0.1, at: 0.45 });
  },
  over: (): void => run([4, 3, 1, 0], 0.14, { type: 'triangle', dur: 0.3, vol: 0.16 }, 0.5),
};
