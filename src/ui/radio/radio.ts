// The Radio section. Its stations come with a later version; it says so.
import { focus } from '../frame/nav.ts';
import { message, openSection } from '../frame/section.ts';

/** Returns what closes the section. */
export function openRadio({ onClose }: { onClose(): void }): () => void {
  const section = openSection({ title: 'Radio', onClose });
  section.body.append(message('Radio stations come with a later version.'));
  focus(section.backButton);
  return section.close;
}
