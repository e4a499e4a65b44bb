// The game behind a menu is silent and says nothing: what only belongs to a played game is wrapped in this.
//
//      const aloud = silentDemo(isDemo);
//      return { launch: aloud(() => tone(520)), … };

export const silentDemo =
  (isDemo: () => boolean) =>
  <Values extends unknown[]>(work: (...values: Values) => void) =>
  (...values: Values): void => {
    if (!isDemo()) work(...values);
  };
