// Stands between Playwright and the engine's debugging port: Playwright looks only at pages, and the engine
// calls the program's window an application and its web views something else again.
import type { AddressInfo } from 'node:net';
import { WebSocket, WebSocketServer } from 'ws';

const asPage = (text: string) => text.replaceAll(/"type":"(app|webview)"/g, '"type":"page"');

export async function relay(target: string): Promise<{ url: string; close(): void }> {
  const server = new WebSocketServer({ port: 0, host: '127.0.0.1' });
  await new Promise((ready) => server.once('listening', ready));
  server.on('connection', (near) => {
    const far = new WebSocket(target, { maxPayload: 0 });
    const early: string[] = [];
    far.on('open', () => {
      for (const text of early.splice(0)) far.send(text);
    });
    near.on('message', (data) => {
      if (far.readyState === WebSocket.OPEN) far.send(String(data));
      else early.push(String(data));
    });
    far.on('message', (data) => near.send(asPage(String(data))));
    for (const [one, other] of [
      [near, far],
      [far, near],
    ] as const) {
      one.on('close', () => other.close());
      one.on('error', () => other.close());
    }
  });
  return { url: `ws://127.0.0.1:${(server.address() as AddressInfo).port}`, close: () => server.close() };
}
