// The sounds of the 3D games: single tones and bursts of noise, made on the spot.

export interface Sound3D {
  readonly muted: boolean;
  /** Returns whether sound is off now. */
  toggle(): boolean;
  /** Hertz and seconds. With a slide the pitch glides to that multiple of itself. */
  beep(frequency: number, seconds?: number, wave?: OscillatorType, volume?: number, slide?: number): void;
  noise(seconds?: number, volume?: number): void;
}

const SILENCE = 0.0001;
const LOWEST_PITCH = 20;

export function makeSound(): Sound3D {
  let audio: AudioContext | undefined;
  let muted = false;

  /** A page without sound plays on. */
  function play(make: (audio: AudioContext) => void): void {
    if (muted) return;
    try {
      audio ??= new AudioContext();
      make(audio);
    } catch {
      // No sound here.
    }
  }

  return {
    get muted() {
      return muted;
    },
    toggle: () => (muted = !muted),
    beep: (frequency, seconds = 0.1, wave = 'sine', volume = 0.1, slide = 0) =>
      play((audio) => {
        if (audio.state === 'suspended') audio.resume().catch(() => {});
        const start = audio.currentTime;
        const oscillator = audio.createOscillator();
        oscillator.type = wave;
        oscillator.frequency.setValueAtTime(frequency, start);
        if (slide) {
          const end = Math.max(LOWEST_PITCH, frequency * slide);
          oscillator.frequency.exponentialRampToValueAtTime(end, start + seconds);
        }
        const gain = audio.createGain();
        gain.gain.setValueAtTime(volume, start);
        gain.gain.exponentialRampToValueAtTime(SILENCE, start + seconds);
        oscillator.connect(gain).connect(audio.destination);
        oscillator.start(start);
        oscillator.stop(start + seconds + 0.02);
      }),
    noise: (seconds = 0.3, volume = 0.15) =>
      play((audio) => {
        const buffer = audio.createBuffer(1, Math.floor(seconds * audio.sampleRate), audio.sampleRate);
        const samples = buffer.getChannelData(0);
        for (let index = 0; index < samples.length; index += 1) {
          samples[index] = (Math.random() * 2 - 1) * (1 - index / samples.length);
        }
        const player = audio.createBufferSource();
        player.buffer = buffer;
        const gain = audio.createGain();
        gain.gain.value = volume;
        player.connect(gain).connect(audio.destination);
        player.start();
      }),
  };
}
