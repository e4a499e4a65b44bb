// The ways to play.
export interface Mode {
  id: 'easy' | 'normal' | 'hard' | 'two';
  name: string;
  tip: string;
  /** How many moves the TV looks ahead; 0 for two people. */
  depth: number;
  icon: string;
  accent: string;
}

export const MODES: readonly Mode[] = [
  { id: 'easy', name: 'Easy', tip: 'A gentle game', depth: 2, icon: '🙂', accent: '#7ee08a' },
  { id: 'normal', name: 'Normal', tip: 'A fair fight', depth: 4, icon: '😎', accent: '#ffb547' },
  { id: 'hard', name: 'Hard', tip: 'Thinks far ahead', depth: 6, icon: '🧠', accent: '#ff6b6b' },
  { id: 'two', name: '2 Players', tip: 'Share the remote', depth: 0, icon: '👥', accent: '#b8c7ff' },
];
