// The words to guess, by topic. Each has one spelling everywhere, and a ten-year-old knows it.

export const LIST = [
  { topic: 'Fruit', icon: '🍎', words: 'MANGO BANANA ORANGE COCONUT PINEAPPLE POMEGRANATE' },
  {
    topic: 'City',
    icon: '🏙️',
    words: 'DELHI PARIS LAHORE LONDON MUMBAI OTTAWA KARACHI TORONTO KOLKATA MONTREAL ISLAMABAD',
  },
  {
    topic: 'Country',
    icon: '🌍',
    words: 'INDIA JAPAN CANADA BRAZIL FRANCE ENGLAND GERMANY PAKISTAN BANGLADESH',
  },
  {
    topic: 'Food',
    icon: '🍛',
    words: 'PIZZA CURRY SALAD SAMOSA CHEESE BUTTER BIRYANI PANCAKE NOODLES POPCORN',
  },
  { topic: 'Animal', icon: '🐾', words: 'TIGER CAMEL PANDA RABBIT GIRAFFE PENGUIN ELEPHANT KANGAROO' },
  { topic: 'Sport', icon: '🏏', words: 'TENNIS HOCKEY SQUASH CRICKET CYCLING FOOTBALL BADMINTON' },
  { topic: 'At home', icon: '🏠', words: 'PILLOW WINDOW KITCHEN BOOKCASE TELEVISION TOOTHBRUSH' },
  { topic: 'Nature', icon: '⛰️', words: 'RIVER OCEAN DESERT FOREST RAINBOW MOUNTAIN' },
] as const;

/**
 * One word with its topic and icon beside it, so that a chosen entry needs no lookup in LIST.
 */
export interface Word {
  topic: string;
  icon: string;
  word: string;
}

/**
 * Flattens the topics in their order: the six fruits become the first six entries, each with
 * 'Fruit' and 🍎. The split is at single spaces, so two in a row, or one at an end, would give an
 * empty word.
 */
export const WORDS: readonly Word[] = LIST.flatMap(({ topic, icon, words }) =>
  words.split(' ').map((word) => ({ topic, icon, word })),
);
