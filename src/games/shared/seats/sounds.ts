// What is heard when a game of several seats begins, and when a turn does.

export function soundStart(): void {
  Kit.tone(660, { type: 'triangle', dur: 0.1, vol: 0.18 });
  Kit.tone(990, { type: 'triangle', dur: 0.12, vol: 0.12, at: 0.08 });
}

export function soundTurn(): void {
  Kit.tone(659, { type: 'triangle', dur: 0.12, vol: 0.12 });
  Kit.tone(880, { dur: 0.14, vol: 0.08, at: 0.07 });
}
