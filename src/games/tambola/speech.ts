// Reads out the numbers, where the machine has a voice.

export const wordsFor = (number: number): string =>
  number < 10 ? `Number ${number}` : `${[...String(number)].join(' ')}, ${number}`;

export function say(number: number): void {
  if (Kit.muted || typeof speechSynthesis === 'undefined') return;
  try {
    const words = new SpeechSynthesisUtterance(wordsFor(number));
    Object.assign(words, { rate: 0.95, pitch: 1.05, volume: 0.9 });
    speechSynthesis.cancel();
    speechSynthesis.speak(words);
  } catch {
    // The ball shows the number all the same.
  }
}
