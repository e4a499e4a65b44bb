// The requests of the program's own pages: the headers that stream servers expect go out, and the answers of
// any server may be read, since most send no cross-origin headers of their own. Bodies never pass through here.
import type { Protocol } from 'devtools-protocol';
import { ORIGIN } from './files.ts';
import { HOST_ADDRESS } from './page.ts';
import type { Session } from './protocol.ts';
import type { Headers } from './shell.ts';

export type HeaderRule = (url: string, type: string, headers: Headers) => Headers;

type Paused = Protocol.Fetch.RequestPausedEvent;
type HeaderList = Protocol.Fetch.HeaderEntry[];

const list = (headers: Headers): HeaderList =>
  Object.entries(headers).map(([name, value]) => ({ name, value }));

/** A header's value whatever the case of its name. */
function headerOf(headers: Headers, name: string): string | undefined {
  return Object.entries(headers).find(([key]) => key.toLowerCase() === name)?.[1];
}

function openTo(origin: string, exposed: HeaderList): HeaderList {
  return [
    { name: 'Access-Control-Allow-Origin', value: origin },
    { name: 'Access-Control-Allow-Credentials', value: 'true' },
    { name: 'Access-Control-Expose-Headers', value: exposed.map((header) => header.name).join(',') },
    { name: 'Cross-Origin-Resource-Policy', value: 'cross-origin' },
  ];
}

const OPENING = /^(access-control-|cross-origin-resource-policy$)/i;

interface Interception {
  rule(): HeaderRule;
  /** The page's own frame, whose requests to the host's address are messages for `hear`. */
  frameId: string;
  hear(message: string): void;
}

export function interceptRequests(page: Session, { rule, frameId, hear }: Interception): void {
  /** Requests that a first server sent on to a second: for the answer our page is then nobody, "null". */
  const sentOn = new Set<string>();

  function preflight(event: Paused): void {
    const { headers } = event.request;
    page.tell('Fetch.fulfillRequest', {
      requestId: event.requestId,
      responseCode: 204,
      responseHeaders: [
        ...openTo(headerOf(headers, 'origin') ?? ORIGIN, []),
        {
          name: 'Access-Control-Allow-Methods',
          value: headerOf(headers, 'access-control-request-method') ?? '*',
        },
        {
          name: 'Access-Control-Allow-Headers',
          value: headerOf(headers, 'access-control-request-headers') ?? '*',
        },
        { name: 'Access-Control-Max-Age', value: '600' },
      ],
    });
  }

  function request(event: Paused): void {
    const { url, headers, method } = event.request;
    const { requestId } = event;
    // Addresses come from outside too, in playlists, but none of those is ever posted to.
    if (url.startsWith(HOST_ADDRESS) && method === 'POST' && event.frameId === frameId) {
      hear(decodeURIComponent(url.slice(HOST_ADDRESS.length)));
      page.tell('Fetch.fulfillRequest', {
        requestId,
        responseCode: 204,
        responseHeaders: openTo(ORIGIN, []),
      });
      return;
    }
    if (method === 'OPTIONS' && headerOf(headers, 'access-control-request-method')) {
      preflight(event);
      return;
    }
    if (headerOf(headers, 'origin') === 'null') sentOn.add(requestId);
    // No outside server knows the address of our pages, and some refuse what they don't know.
    const known = Object.entries(headers).filter(
      ([name, value]) => name.toLowerCase() !== 'origin' && !value.startsWith(ORIGIN),
    );
    const sent = rule()(url, event.resourceType.toLowerCase(), Object.fromEntries(known));
    page.send('Fetch.continueRequest', { requestId, headers: list(sent) }).catch(() => {
      // A value that the engine refuses must not hold the request up for ever.
      page.tell('Fetch.continueRequest', { requestId });
    });
  }

  function response(event: Paused): void {
    const { requestId } = event;
    const origin = sentOn.delete(requestId) ? 'null' : ORIGIN;
    if (event.responseErrorReason || !event.responseStatusCode) {
      page.tell('Fetch.continueRequest', { requestId });
      return;
    }
    const own = (event.responseHeaders ?? []).filter((header) => !OPENING.test(header.name));
    page
      .send('Fetch.continueResponse', {
        requestId,
        responseCode: event.responseStatusCode,
        responseHeaders: [...own, ...openTo(origin, own)],
      })
      .catch(() => page.tell('Fetch.continueResponse', { requestId }));
  }

  page.on('Fetch.requestPaused', (event) => {
    if (event.responseStatusCode || event.responseErrorReason) response(event);
    else request(event);
  });
  page.tell('Fetch.enable', {
    patterns: ['http://*', 'https://*'].flatMap((urlPattern) => [
      { urlPattern, requestStage: 'Request' as const },
      { urlPattern, requestStage: 'Response' as const },
    ]),
  });
}
