// A page whose address ends in "#auto" plays by itself, game after game and faster, for whoever watches over it. A
// digit behind the word may say with how many seats.

export interface Auto {
  on: boolean;
  /** How many times as fast. */
  speed: number;
  /** 0 when nothing is said. */
  seats: number;
}

export function readAuto(speed: number): Auto {
  const found = /auto(\d?)/i.exec(window.location.hash);
  return { on: found !== null, speed: found ? speed : 1, seats: Number(found?.[1] ?? 0) };
}
