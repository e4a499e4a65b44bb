// For tests: an entry of the library's lists.
import type { Video } from './videos.ts';

/** Under an address made of its name, unless the fields bring one. */
export const video = (name: string, fields: Partial<Video> = {}): Video => ({
  url: `https://files.test/${encodeURIComponent(name)}.mp4`,
  alternates: [],
  number: 0,
  ...fields,
  name,
});
