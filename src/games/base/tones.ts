// Single notes and bursts of noise, made on the spot, for pages without the games kit.

export interface Note {
  /** Hertz; with `to` it glides there over the note's length. */
  pitch: number;
  to?: number;
  seconds: number;
  /** So much longer it takes to fall silent. */
  tail?: number;
  wave?: OscillatorType;
  level: number;
  /** Seconds from now. */
  at?: number;
}

export interface Noise {
  seconds: number;
  level: number;
  /** How fast it fades: 1 evenly, 3 at first the most. */
  fade?: number;
  /** Hertz: only what lies about there is heard. */
  band?: number;
}

export interface Tones {
  note(note: Note): void;
  noise(noise: Noise): void;
}

/** A sound that comes later than this after its cause is left out. */
const LATEST_MS = 150;

/** A note ends at that level: nothing can fall to 0 by shares. */
export function openTones(isOn: () => boolean, silence = 0.001): Tones {
  let audio: AudioContext | undefined;

  /** A page without sound plays on, and tries again with the next one. */
  function play(sound: (audio: AudioContext) => void): void {
    if (!isOn()) return;
    try {
      audio ??= new AudioContext();
      if (audio.state === 'running') {
        sound(audio);
        return;
      }
      // Before the first press a page may not sound. What waited for it too long would come all at once.
      const output = audio;
      const since = performance.now();
      const begin = () => {
        if (performance.now() - since < LATEST_MS) sound(output);
      };
      output.resume().then(begin, () => {});
    } catch {
      // No sound here.
    }
  }

  return {
    note: ({ pitch, to, seconds, tail = 0, wave = 'sine', level, at = 0 }) =>
      play((audio) => {
        const start = audio.currentTime + at;
        const end = start + seconds + tail;
        const oscillator = audio.createOscillator();
        oscillator.type = wave;
        oscillator.frequency.setValueAtTime(pitch, start);
        if (to) oscillator.frequency.exponentialRampToValueAtTime(to, start + seconds);
        const gain = audio.createGain();
        gain.gain.setValueAtTime(level, start);
        gain.gain.exponentialRampToValueAtTime(silence, end);
        oscillator.connect(gain).connect(audio.destination);
        oscillator.start(start);
        oscillator.stop(end + 0.02);
      }),
    noise: ({ seconds, level, fade = 1, band }) =>
      play((audio) => {
        const buffer = audio.createBuffer(1, Math.floor(seconds * audio.sampleRate), audio.sampleRate);
        const samples = buffer.getChannelData(0);
        for (let index = 0; index < samples.length; index += 1) {
          samples[index] = (Math.random() * 2 - 1) * (1 - index / samples.length) ** fade;
        }
        const player = audio.createBufferSource();
        player.buffer = buffer;
        const gain = audio.createGain();
        gain.gain.value = level;
        if (band) {
          const filter = audio.createBiquadFilter();
          filter.type = 'bandpass';
          filter.frequency.value = band;
          player.connect(filter).connect(gain);
        } else player.connect(gain);
        gain.connect(audio.destination);
        player.start();
      }),
  };
}
