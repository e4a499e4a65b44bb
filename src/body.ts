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
