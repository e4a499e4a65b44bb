// The Quran section. What it will hold comes with a later version; it says so.
import { focus } from '../frame/nav.ts';
import { message, openSection } from '../frame/section.ts';

export function openQuran({ onClose }: { onClose(): void }): { close(): void } {
  const section = openSection({ title: 'Quran', onClose });
  section.body.append(message('Reading and listening to the Quran comes with a later version.'));
  focus(section.backButton);
  return section;
}
