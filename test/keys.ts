// Keys as a keyboard sends them: through the window system, to whatever has the focus there.
import { once } from 'node:events';
import { connect } from 'node:net';

/** Places on the keyboard. */
const CODES = { Escape: 9, Enter: 36, ArrowUp: 111, ArrowDown: 116 } as const;

export type KeyName = keyof typeof CODES;

/** The window system's own protocol: little-endian, and the length of each request in units of four bytes. */
const HELLO = Buffer.from([0x6c, 0, 11, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
const QUERY_EXTENSION = 98;
const FAKE_INPUT = 2;
const [PRESSED, RELEASED] = [2, 3];

export interface Keyboard {
  press(key: KeyName): void;
  close(): void;
}

/** `display` is its name, as ":7". */
export async function openKeyboard(display: string): Promise<Keyboard> {
  const socket = connect(`/tmp/.X11-unix/X${display.slice(1)}`);
  socket.write(HELLO);
  // On a busy machine the greeting comes in pieces. It tells its length, without these first 8 bytes.
  let greeting = Buffer.alloc(0);
  while (greeting.length < 8 || greeting.length < 8 + greeting.readUInt16LE(6) * 4) {
    greeting = Buffer.concat([greeting, ...(await once(socket, 'data'))]);
  }
  const name = Buffer.from('XTEST\0\0\0');
  socket.write(Buffer.concat([Buffer.from([QUERY_EXTENSION, 0, 4, 0, 5, 0, 0, 0]), name]));
  const [answer] = (await once(socket, 'data')) as [Buffer];
  const extension = answer[9]!;
  const send = (type: number, code: number) => {
    const request = Buffer.alloc(36);
    request.set([extension, FAKE_INPUT, request.length / 4, 0, type, code]);
    socket.write(request);
  };
  return {
    press(key) {
      for (const type of [PRESSED, RELEASED]) send(type, CODES[key]);
    },
    close: () => void socket.destroy(),
  };
}
