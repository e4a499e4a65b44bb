// Downloads that are too large for the local storage. The engine writes that to the disk only so many letters an
// hour: what the viewer chose would wait behind a channel list, and be lost with a power cut.

/** From here on a text is large. */
export const LARGE = 100_000;

/** The engine's store of files, which every page of the program shares. None in tests without a page. */
const openStore = async () => globalThis.caches?.open('downloads');

const addressOf = (key: string) => `https://downloads.invalid/${encodeURIComponent(key)}`;

/** As many letters as are written at once. */
const PIECE = 100_000;

/** To write millions of letters in one go would hold up the window. */
function inPieces(text: string): ReadableStream<BufferSource> {
  let begin = 0;
  const pieces = new ReadableStream<string>({
    async pull(stream) {
      await new Promise((next) => setTimeout(next));
      stream.enqueue(text.slice(begin, begin + PIECE));
      begin += PIECE;
      if (begin >= text.length) stream.close();
    },
  });
  // It keeps together what is written with two letters and was cut between them.
  return pieces.pipeThrough(new TextEncoderStream());
}

/** A text that can't be kept is only missing at a start without a connection. */
export async function keepLarge(key: string, text: string): Promise<void> {
  try {
    const store = await openStore();
    await store?.put(addressOf(key), new Response(inPieces(text)));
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
