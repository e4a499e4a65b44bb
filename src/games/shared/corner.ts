// The top left corner belongs to whoever shows the game: the games screen lays its "✕  Games" over it.

/** Where a game's own button may begin there. */
export const cornerLeft = (): number => (window.parent === window ? 10 : 128);
