// The Library section: films and dramas, filed by language.
import { loading, openSection } from '../frame/section.ts';

/** Returns what closes the library. */
export function openLibrary({ onClose }: { onClose(): void }): () => void {
  const section = openSection({ title: 'Library', cls: 'library', onClose });
  section.body.append(loading('Loading the Library…'));
  return section.close;
}
