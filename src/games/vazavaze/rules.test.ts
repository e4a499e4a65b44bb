/*
 * Checks the question list and the pure rules of a round without any screen or sound. The
 * questions are held to the limits of the layout, each category must fill a round, and the payment
 * is tested at its edges.
 */
import { expect, it } from 'vitest';
import { rng } from '../base/chance.ts';
import { QUESTIONS } from './questions.ts';
import { CATS, drawRound, mixAnswers, pointsFor } from './rules.ts';

it('has questions that fit the screen, each once and with four different answers', () => {
  const counts: Record<string, number> = {};
  for (const { topic, text, right, wrong } of QUESTIONS) {
    counts[topic] = (counts[topic] ?? 0) + 1;
    const answers = [right, ...wrong];
    const isSound =
      text.length <= 63 && new Set(answers).size === 4 && answers.every(({ length }) => length <= 19);
    expect(isSound, text).toBe(true);
  }
  expect(new Set(QUESTIONS.map(({ text }) => text)).size).toBe(QUESTIONS.length);
  // The numbers stand in the order in which the topics first appear in `QUESTIONS`, so adding or
  // moving questions means changing them.
  expect(Object.values(counts)).toEqual([24, 20, 22, 20, 23]);
});

it.each(CATS)('draws ten different questions of $name', ({ topic }) => {
  const round = drawRound(topic, rng(7));
  expect(new Set(round).size).toBe(10);
  expect(round.every((one) => !topic || one.topic === topic)).toBe(true);
  const { answers, rightIx } = mixAnswers(round[0]!, rng(3));
  expect(answers[rightIx]).toBe(round[0]!.right);
});

// 14.99 loses a point by rounding down, and −0.01 must pay like 0.
it.each([
  [15, 150],
  [14.99, 149],
  [12, 140],
  [0.2, 100],
  [-0.01, 100],
])('pays an answer with %d seconds left with %d points', (left, points) => {
  expect(pointsFor(left)).toBe(points);
});
