// The top left corner belongs to whoever shows the game: the games screen lays its "✕  Games" over it.

/** How far down the button reaches. */
export const CORNER_FOOT = 52;

/** Where a game's own button may begin there. */
export const cornerLeft = (): number => (window.parent === window ? 10 : 128);
