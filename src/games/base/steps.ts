// Time in steps of one length: what rolls and bounces ends the same way at every frame rate.
//
//      const steps = evenSteps(1 / 240);
//      steps.begin();                                   // with each shot
//      steps.run(dt, () => {…; return isRolling; });    // with each frame

export interface Steps {
  begin(): void;
  /** Does the steps that have come due, until one answers false. */
  run(dt: number, step: () => boolean): void;
}

export function evenSteps(length: number): Steps {
  let due = 0;
  return {
    begin() {
      // Half a step ahead, frames that differ by a hair still have the same number of steps.
      due = length / 2;
    },
    run(dt, step) {
      due += dt;
      while (due >= length) {
        due -= length;
        if (!step()) return;
      }
    },
  };
}
