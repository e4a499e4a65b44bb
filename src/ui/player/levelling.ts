// The processor that brings every channel to about the same loudness. It runs on the audio thread, where no
// module of the window reaches: the function below travels there as text and must stand alone.

/** What the engine gives every processor. */
declare class AudioWorkletProcessor {
  readonly port: MessagePort;
}
declare function registerProcessor(name: string, processor: new () => AudioWorkletProcessor): void;
declare const sampleRate: number;

export const PROCESSOR = 'telvora-leveler';

/** "flush" measures afresh for a new channel; "end" lets the processor go. */
export type Order = 'flush' | 'end';

function levelling(name: string): void {
  /** The loudness aimed at, as the root mean square of the samples. */
  const TARGET_RMS = 0.12;
  const MAX_GAIN = 4;
  const MIN_GAIN = 0.16;
  /** Seconds of the running measure, after a plain average over the first half second. */
  const WINDOW_S = 3;
  const AVERAGE_S = 0.5;
  /** Mean power below which a block says nothing about the channel. */
  const SILENCE = 3.2e-6;
  /** Samples up to this magnitude pass unbent. */
  const KNEE = 0.8;
  const BLOCK_S = 0.02;
  const FIRST_S = 1;
  /** Seconds that the gain takes to follow: at first, when getting quieter, when getting louder. */
  const FOLLOW_S = { first: 0.1, down: 0.5, up: 3 };

  class Leveler extends AudioWorkletProcessor {
    gain = 1;
    mean = 0;
    blocks = 0;
    sum = 0;
    frames = 0;
    isOn = true;
    readonly blockFrames = Math.round(sampleRate * BLOCK_S);

    constructor() {
      super();
      this.port.onmessage = ({ data }: MessageEvent<Order>) => {
        if (data === 'end') this.isOn = false;
        else this.measureAfresh();
      };
    }

    /** A new channel never starts louder than unchanged. */
    measureAfresh(): void {
      this.gain = Math.min(1, this.gain);
      this.mean = this.blocks = this.sum = this.frames = 0;
    }

    measure(power: number): void {
      if (power < SILENCE) return;
      this.blocks += 1;
      const seconds = this.blocks * BLOCK_S;
      const share = seconds < AVERAGE_S ? 1 / this.blocks : BLOCK_S / WINDOW_S;
      this.mean += (power - this.mean) * share;
      const wanted = Math.min(MAX_GAIN, Math.max(MIN_GAIN, TARGET_RMS / Math.sqrt(this.mean)));
      const follow = wanted < this.gain ? FOLLOW_S.down : FOLLOW_S.up;
      const time = seconds < FIRST_S ? FOLLOW_S.first : follow;
      this.gain += (wanted - this.gain) * Math.min(1, BLOCK_S / time);
    }

    /** Bends what would pass full scale softly below it. */
    shape(sample: number): number {
      const over = Math.abs(sample) - KNEE;
      if (over <= 0) return sample;
      const room = 1 - KNEE;
      return Math.sign(sample) * (KNEE + (room * over) / (over + room));
    }

    process([input]: Float32Array[][], [output]: Float32Array[][]): boolean {
      const first = input?.[0];
      if (!first || !output) return this.isOn;
      for (let frame = 0; frame < first.length; frame += 1) {
        let power = 0;
        for (let channel = 0; channel < input.length; channel += 1) power += input[channel]![frame]! ** 2;
        this.sum += power / input.length;
        this.frames += 1;
        if (this.frames === this.blockFrames) {
          this.measure(this.sum / this.frames);
          this.sum = this.frames = 0;
        }
        for (let channel = 0; channel < output.length; channel += 1) {
          output[channel]![frame] = this.shape((input[channel] ?? first)[frame]! * this.gain);
        }
      }
      return this.isOn;
    }
  }

  registerProcessor(name, Leveler);
}

export const WORKLET = `(${levelling})(${JSON.stringify(PROCESSOR)})`;
