// The twelve-hour clock, for times that are counted in minutes after midnight.

export interface ClockTime {
  /** As in "9:05": no leading zero. */
  time: string;
  half: 'AM' | 'PM';
}

export function twelveHours(minutes: number): ClockTime {
  const hour = Math.floor(minutes / 60) % 24;
  const minute = String(Math.floor(minutes) % 60).padStart(2, '0');
  return { time: `${hour % 12 || 12}:${minute}`, half: hour < 12 ? 'AM' : 'PM' };
}

/** The minutes after midnight on the viewer's own clock. */
export function minutesOfDay(moment: number = Date.now()): number {
  const date = new Date(moment);
  return date.getHours() * 60 + date.getMinutes();
}
