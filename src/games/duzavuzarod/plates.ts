// The colours of what lies over the lane: teal plates with a rim of brass, and cream words on them.
export const BRASS = '#d99b4c';
export const CREAM = '#ffeccb';
export const PLATE = { top: '#17404a', bottom: '#0a2129', rim: BRASS, line: 3 };
