// A window with nothing but players in it, for their tests and their measurements.
import { init } from '../src/ui/channels/own.ts';
import type { Channel } from '../src/ui/channels/playlist.ts';
import { h } from '../src/ui/frame/dom.ts';
import { set } from '../src/ui/frame/store.ts';
import { autoFill } from '../src/ui/player/autofill.ts';
import { holdPlayers } from '../src/ui/player/hold.ts';
import { createPlayer, type Player, type PlayerOptions } from '../src/ui/player/player.ts';
import type { ChannelSettings } from '../src/ui/schedule/schedule.ts';

const screen = h('div', { style: 'position: fixed; inset: 0; display: flex; flex-wrap: wrap' });
document.body.append(screen);

/** A player in a box of its own, which goes with it. */
function put(options?: PlayerOptions, width = '100%', height = '100%'): Player {
  const box = h('div', { style: { width, height } });
  screen.append(box);
  const player = createPlayer(box, options);
  const { destroy } = player;
  player.destroy = () => {
    destroy();
    box.remove();
  };
  return player;
}

/** Plays a stand-in's stream: milliseconds until the first picture, or the player's message. */
function tune(player: Player, address: string, more: Partial<Channel> = {}): Promise<number | string> {
  const url = new URL(address, 'https://streams.standin.test').href;
  const began = performance.now();
  return new Promise((done) => {
    player.onError = (message) => message && done(message);
    player.play({ name: 'Test', url, alternates: [], number: 0, ...more });
    player.video.requestVideoFrameCallback(() => done(performance.now() - began));
  });
}

/** Gives own channels their schedules, by station. */
function schedule(stations: Readonly<Record<string, ChannelSettings>>): void {
  set('mychannels', stations);
  init();
}

/** What goes from the sound graphs to the speakers, the newest last. */
const outputs: AnalyserNode[] = [];

/** Hears every sound graph that begins from now on. */
function listen(): void {
  const prototype = AudioNode.prototype as unknown as { connect(to: AudioNode): AudioNode };
  const { connect } = prototype;
  prototype.connect = function (this: AudioNode, to) {
    if (to instanceof AudioDestinationNode) {
      const output = new AnalyserNode(this.context, { fftSize: 32_768 });
      connect.call(this, output);
      outputs.push(output);
    }
    return connect.call(this, to);
  };
}

/** In decibels below full scale, over the last two thirds of a second. */
function loudness(): number[] {
  return outputs.map((output) => {
    const samples = new Float32Array(output.fftSize);
    output.getFloatTimeDomainData(samples);
    return 10 * Math.log10(samples.reduce((sum, sample) => sum + sample ** 2, 0) / samples.length);
  });
}

const bench = { put, tune, schedule, listen, loudness, autoFill, holdPlayers };
declare global {
  var players: typeof bench;
  /** The one that a test is about. */
  var player: Player;
  /** Ends a hold of all players. */
  var release: () => void;
}
globalThis.players = bench;
globalThis.player = put();
