// The TV guide section: channels down the side, three hours across the top.
import type { Channel } from '../channels/playlist.ts';
import { loading, openSection } from '../frame/section.ts';

export { startReminders } from './reminders.ts';

export interface GuideOptions {
  /** Called after the guide has closed itself, to watch the channel. */
  onWatch(channel: Channel): void;
  /** Called however the guide closes. */
  onClose(): void;
}

/** Returns what closes the guide. */
export function openGuide({ onClose }: GuideOptions): () => void {
  const section = openSection({ title: '📅 TV Guide', cls: 'guide', onClose });
  section.body.append(loading('Loading the guide…'));
  return section.close;
}
