// Solves a board of pipes as a player does: what must be so is drawn in, and where nothing must, a pipe is tried in
// thought until it can't go on. A board that is solved so has one answer only, and the trials tell how hard it is.

/** Steps that a trial looks ahead: the shortest ones first, as anybody would. */
const DEPTHS = [2, 4, 8, 16, 32, 64, 999];

/**
 * How hard a board is, or nothing when reason alone doesn't solve it.
 * @param {number} N cells in a row
 * @param {readonly number[]} dots the colour of the dot on each cell, −1 where there is none
 */
export function rate(N, dots) {
  const cells = N * N;
  const colours = Math.max(...dots) + 1;
  /** Each cell's neighbours, and the joint with each: two for a cell, to the right and down. */
  const around = dots.map((_, cell) => {
    const [row, column] = [Math.floor(cell / N), cell % N];
    return [
      ...(row ? [[cell - N, 2 * (cell - N) + 1]] : []),
      ...(row < N - 1 ? [[cell + N, 2 * cell + 1]] : []),
      ...(column ? [[cell - 1, 2 * (cell - 1)]] : []),
      ...(column < N - 1 ? [[cell + 1, 2 * cell]] : []),
    ];
  });
  const joints = around.flatMap((near, cell) =>
    near.filter(([other = 0]) => other > cell).map(([, joint = 0]) => joint),
  );

  // The colours that each cell can still have, a bit for each, and then the joints: 0 open, 1 joined, 2 apart.
  let board = new Int32Array(3 * cells);
  for (const [cell, dot] of dots.entries()) board[cell] = dot < 0 ? (1 << colours) - 1 : 1 << dot;

  /** @type {number[]} */
  const queue = [];
  const waits = new Uint8Array(cells);
  let steps = 0;
  let fails = false;

  const wake = (/** @type {number} */ cell) => {
    if (waits[cell]) return;
    waits[cell] = 1;
    queue.push(cell);
  };
  const narrow = (/** @type {number} */ cell, /** @type {number} */ to) => {
    if (board[cell] === to) return;
    board[cell] = to;
    if (!to) fails = true;
    wake(cell);
  };

  /** From one cell to the end of its pipe, not back over the other one. */
  function endOf(/** @type {number} */ cell, /** @type {number} */ from) {
    let [at, before] = [cell, from];
    for (;;) {
      const next = around[at]?.find(
        ([other, joint = 0]) => other !== before && board[cells + joint] === 1,
      )?.[0];
      if (next === undefined || next === cell) return at;
      [before, at] = [at, next];
    }
  }

  function set(/** @type {number} */ joint, /** @type {number} */ to) {
    const a = joint >> 1;
    const b = a + (joint % 2 ? N : 1);
    steps += 1;
    wake(a);
    wake(b);
    if (to === 1) {
      const [one, other] = [endOf(a, b), endOf(b, a)];
      // A ring.
      if (one === b) fails = true;
      board[cells + joint] = to;
      // A pipe that is whole: its colour is nowhere else.
      if ((dots[one] ?? -1) >= 0 && (dots[other] ?? -1) >= 0) closePipe(one);
    } else board[cells + joint] = to;
  }

  function closePipe(/** @type {number} */ dot) {
    const bit = 1 << (dots[dot] ?? 0);
    const inPipe = new Set([dot]);
    for (const cell of inPipe) {
      for (const [other = 0, joint = 0] of around[cell] ?? [])
        if (board[cells + joint] === 1) inPipe.add(other);
    }
    for (let cell = 0; cell < cells; cell += 1) {
      if (!inPipe.has(cell)) narrow(cell, (board[cell] ?? 0) & ~bit);
    }
  }

  const isOne = (/** @type {number} */ bits) => (bits & (bits - 1)) === 0;

  function look(/** @type {number} */ cell) {
    const need = (dots[cell] ?? -1) < 0 ? 2 : 1;
    let [joined, open] = [0, 0];
    for (const [other = 0, joint = 0] of around[cell] ?? []) {
      const [mine, its] = [board[cell] ?? 0, board[other] ?? 0];
      let state = board[cells + joint];
      if (!state) {
        state = mine & its ? (isOne(mine) && mine === its ? 1 : 0) : 2;
        if (state) set(joint, state);
      }
      if (state === 1) {
        narrow(cell, mine & its);
        narrow(other, mine & its);
        joined += 1;
      } else if (!state) open += 1;
      else {
        if (isOne(mine)) narrow(other, its & ~mine);
        if (isOne(its)) narrow(cell, mine & ~its);
      }
      if (fails) return;
    }
    if (joined > need || joined + open < need) fails = true;
    else if (open && (joined === need || joined + open === need)) {
      for (const [, joint = 0] of around[cell] ?? []) {
        if (!board[cells + joint] && !fails) set(joint, joined === need ? 2 : 1);
      }
    }
  }

  /** Draws in what follows, so many steps far. False when it can't be. */
  function follow(/** @type {number} */ depth) {
    steps = 0;
    while (queue.length && !fails && steps <= depth) {
      const cell = queue.shift() ?? 0;
      waits[cell] = 0;
      look(cell);
    }
    const isFine = !fails;
    fails = false;
    queue.length = 0;
    waits.fill(0);
    return isFine;
  }

  for (let cell = 0; cell < cells; cell += 1) wake(cell);
  if (!follow(Number.POSITIVE_INFINITY)) return undefined;

  /** A joint that can only be so, seen by looking no further than that. */
  function findOne(/** @type {number} */ depth) {
    const before = board;
    for (const joint of joints) {
      if (before[cells + joint]) continue;
      for (const to of [1, 2]) {
        board = before.slice();
        set(joint, to);
        const goesOn = follow(depth);
        board = before;
        if (!goesOn) return [joint, 3 - to];
      }
    }
    return undefined;
  }

  let effort = 0;
  let far = 0;
  while (joints.some((joint) => !board[cells + joint])) {
    const depth = DEPTHS[far];
    if (depth === undefined) return undefined;
    const [joint, to] = findOne(depth) ?? [];
    if (joint === undefined || to === undefined) {
      far += 1;
      continue;
    }
    effort += depth;
    far = 0;
    set(joint, to);
    if (!follow(Number.POSITIVE_INFINITY)) return undefined;
  }
  return effort;
}
