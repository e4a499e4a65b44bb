// The stand-in's services without a network, for unit tests: put it in place of `fetch`.
import type { ServerResponse } from 'node:http';
import { DOMAIN, type Service } from '../standin/server.ts';

/**
 * Asks the services one after another. The first that gives an answer other than nothing or
 * 'written' makes the response, so their order in the list decides when two know the same path.
 */
export function fetchFrom(services: readonly Service[]): typeof fetch {
  return async (input, init) => {
    const request = new Request(input, init);
    const url = new URL(request.url);
    const asked = {
      service: url.hostname.replace(DOMAIN, ''),
      method: request.method,
      path: decodeURIComponent(url.pathname),
      query: url.searchParams,
      headers: Object.fromEntries(request.headers),
      body: await request.text(),
    };
    for (const service of services) {
      // No connection stands behind this call, so a service has to answer by what it returns.
      const answer = await service(asked, undefined as unknown as ServerResponse);
      if (!answer || answer === 'written') continue;
      const { body = '', status = 200, headers = {} } = answer;
      // Text and bytes go out unchanged, anything else as JSON.
      const raw = typeof body === 'string' || body instanceof Uint8Array;
      return new Response(raw ? (body as BodyInit) : JSON.stringify(body), { status, headers });
    }
    return new Response('', { status: 404 });
  };
}
