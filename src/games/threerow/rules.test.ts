/*
 * Checks the rules and the computer's choices on small boards written as text. Fixed positions pin
 * down which line is found and which squares are best, while a recursive walk plays whole games to
 * show that best play never loses. The strengths are measured by how often a seeded random source
 * leads to a given square.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import {
  aiMove,
  type Board,
  bestMoves,
  emptyBoard,
  free,
  full,
  lineOf,
  otherPlayer,
  type Player,
} from './rules.ts';

/**
 * Spaces only part the rows; any sign but X and O is an empty square.
 */
const boardOf = (signs: string): Board =>
  [...signs.replaceAll(' ', '')].map((sign) => (sign === 'X' ? 1 : sign === 'O' ? 2 : 0));

it.each([
  ['a row before a diagonal', 'XXX OXO OOX', [0, 1, 2]],
  ['a column before a diagonal', 'OXX OOX XOX', [2, 5, 8]],
  ['a diagonal', 'XXO .O. OX.', [2, 4, 6]],
  ['none', 'XOX XOO OXX', undefined],
])('finds %s', (_, signs, line) => {
  expect(lineOf(boardOf(signs))).toEqual(line);
});

it.each([
  ['wins before it blocks', 'XX. OO. ...', 2, [5]],
  ['blocks', 'XX. .O. ...', 2, [2]],
  ['makes two threats at once', 'X.. .O. ..X', 2, [1, 3, 5, 7]],
  ['puts off a loss', 'XO. .X. ...', 2, [8]],
] as const)('%s', (_, signs, player, squares) => {
  expect(bestMoves(boardOf(signs), player)).toEqual(squares);
});

/** Every game that a person can play against the computer. */
function play(board: Board, turn: Player, ends: Set<string>): void {
  const line = lineOf(board);
  if (line || full(board)) {
    ends.add(line ? `won by ${board[line[0]]}` : 'drawn');
    return;
  }
  // X tries every free square, while O answers with each of its best moves, so no tie is left
  // untested.
  const squares = turn === 1 ? free(board) : bestMoves(board, 2);
  for (const square of squares) play(board.with(square, turn), otherPlayer(turn), ends);
}

it('never loses at Hard, whoever begins and whatever is played', () => {
  const ends = new Set<string>();
  play(emptyBoard(), 1, ends);
  // One corner stands for all four by symmetry; with the middle, that covers every opening at
  // Hard.
  for (const opening of [0, 4]) play(emptyBoard().with(opening, 2), 1, ends);
  expect([...ends].sort()).toEqual(['drawn', 'won by 2']);
});

it('plays each strength in its own way', () => {
  const often = (signs: string, level: 'easy' | 'normal' | 'hard', square: number) => {
    const random = rng(11);
    const moves = Array.from({ length: 900 }, () => aiMove(boardOf(signs), 2, level, random));
    return moves.filter((move) => move === square).length / moves.length;
  };
  // The middle is two of the six entries in OPENINGS.
  expect(often('... ... ...', 'hard', 4)).toBeCloseTo(1 / 3, 1);
  expect(often('... ... ...', 'hard', 1)).toBe(0);
  expect(often('OO. XX. ...', 'normal', 2)).toBe(1);
  // Taken, or missed and then found by chance.
  expect(often('OO. X.. X..', 'easy', 2)).toBeCloseTo(0.6 + 0.4 / 5, 1);
});
