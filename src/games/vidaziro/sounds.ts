// The sounds of a turn.

export const sounds = {
  ding() {
    Kit.tone(1318.5, { dur: 0.5, vol: 0.2 });
    Kit.tone(1975.5, { dur: 0.4, vol: 0.08, at: 0.03 });
    Kit.tone(987.8, { type: 'triangle', dur: 0.25, vol: 0.08 });
  },
  skip() {
    Kit.noise({ dur: 0.22, vol: 0.12, freq: 1800, q: 0.7, sweep: 0.4 });
    Kit.tone(420, { type: 'triangle', dur: 0.14, vol: 0.08, slide: 0.6 });
  },
  undo: () => Kit.tone(660, { type: 'triangle', dur: 0.12, vol: 0.12, slide: 0.6 }),
  buzz() {
    // The two pitches lie 7 Hz apart, so they beat against each other and the buzz sounds rough.
    Kit.tone(140, { type: 'sawtooth', dur: 0.7, vol: 0.12 });
    Kit.tone(147, { type: 'square', dur: 0.7, vol: 0.06 });
  },
  // From 5 down the tick is higher: tick(6) plays 900, tick(5) already 1200.
  tick: (second: number) => Kit.tone(second > 5 ? 900 : 1200, { type: 'square', dur: 0.04, vol: 0.06 }),
  count: () => Kit.tone(523.25, { type: 'triangle', dur: 0.2, vol: 0.18 }),
  // Twice the pitch of count, so the start sounds an octave above the countdown.
  go: () => Kit.tone(1046.5, { type: 'triangle', dur: 0.45, vol: 0.18 }),
} as const;
