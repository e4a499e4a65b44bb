// Downloads that are too large for the local storage. The engine writes that to the disk only so many letters an
// hour: what the viewer chose would wait behind a channel list, and be lost with a power cut.

/** From here on a text is large. */
export const LARGE = 100_000;

/** The engine's store of files, which every page of the program shares. None in tests without a page. */
const openStore = async () => globalThis.caches?.open('downloads');

const addressOf = (key: string) => `https://downloads.invalid/${encodeURIComponent(key)}`;

/** A text that can't be kept is only missing at a start without a connection. */
export async function keepLarge(key: string, text: string): Promise<void> {
  try {
    const store = await openStore();
    await store?.put(addressOf(key), new Response(text));
  } catch (error) {
    console.warn("Can't keep a download:", error);
  }
}

export async function readLarge(key: string): Promise<string | null> {
  try {
    const store = await openStore();
    const kept = await store?.match(addressOf(key));
    return kept ? await kept.text() : null;
  } catch {
    return null;
  }
}
