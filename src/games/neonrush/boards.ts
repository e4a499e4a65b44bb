// The boards of the shop. A board changes only the colour of its light.

export const VAVU_COLORS = { cyan: '#22e6ff', pink: '#ff3fd2', gold: '#ffd447', orange: '#ff8a1f' } as const;

export interface Board {
  name: string;
  colour: string;
  /** Coins. */
  cost: number;
}

export const BOARDS: readonly Board[] = [
  { name: 'Cyan Bolt', colour: '#22e6ff', cost: 0 },
  { name: 'Pink Wave', colour: '#ff3fd2', cost: 300 },
  { name: 'Gold Rush', colour: '#ffd447', cost: 800 },
  { name: 'Green Flash', colour: '#4dff7a', cost: 1500 },
  { name: 'Purple Storm', colour: '#a45bff', cost: 3000 },
];
