// The bodies of answers from outside, for both processes. Each reader names the most that its service has reason
// to send: whatever is longer is a stream, or a server gone wrong, and a failed answer.

/** The parts of a body, as they come. */
export async function* partsOf({ body }: Response, mostBytes: number): AsyncGenerator<Uint8Array> {
  let length = 0;
  for await (const part of body ?? []) {
    length += part.length;
    if (length > mostBytes) throw new Error('The server sent too much');
    yield part;
  }
}

export async function readText(answer: Response, mostBytes: number, onPart?: () => void): Promise<string> {
  const decoder = new TextDecoder();
  let text = '';
  for await (const part of partsOf(answer, mostBytes)) {
    onPart?.();
    text += decoder.decode(part, { stream: true });
  }
  return text + decoder.decode();
}

/** No service has reason to send more lists and objects at once. */
const MOST_BRACKETS = 100_000;

/** What an answer says. Millions of empty lists would hold up the window for seconds: such an answer fails. */
export function parseJson(text: string): unknown {
  for (const bracket of '[{') {
    let count = 0;
    for (let at = text.indexOf(bracket); at >= 0; at = text.indexOf(bracket, at + 1)) {
      count += 1;
      if (count > MOST_BRACKETS) throw new SyntaxError('The server sent little but brackets');
    }
  }
  return JSON.parse(text);
}
