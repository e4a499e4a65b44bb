// The reminders' pop-up, over whatever the window shows.
import type { Channel } from '../channels/playlist.ts';

/** Watches the reminders until the function returned is called. */
export function startReminders(_: { onWatch(channel: Channel): void }): () => void {
  return () => {};
}
