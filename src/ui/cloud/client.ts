// Speaks to the cloud project over its public REST interfaces: JSON and forms, and the document database.
// It shows nothing and tries nothing twice; each caller decides.
import { parseJson, readText } from '../../body.ts';
import { CONFIG } from '../../config.ts';
import { encode, type Fields, type Plain, plainOf } from './values.ts';

const ANSWER_MS = 20_000;
/** A document has a megabyte at most, and the lists that are read have small ones. */
const MOST_BYTES = 10_000_000;
const PLACE = `projects/${CONFIG.projectId}/databases/(default)/documents`;

/** The document database's root. */
export const base = `${CONFIG.documentService}/v1/${PLACE}`;

/** An answer that is not OK: its status, and the service's own text. */
export class HttpError extends Error {
  override name = 'HttpError';
  readonly code: number;
  constructor(code: number, message: string) {
    super(message);
    this.code = code;
  }
}

/** A document as the database returns it. */
export interface RawDocument {
  name: string;
  fields?: Fields;
  updateTime?: string;
}

export interface Write {
  update?: { name: string; fields: Fields };
  updateMask?: { fieldPaths: string[] };
  currentDocument?: { exists?: boolean; updateTime?: string };
  [other: string]: unknown;
}

interface Sent {
  body?: unknown;
  form?: Record<string, string>;
  token?: string | undefined;
}

function errorText(status: number, text: string): string {
  try {
    const { error } = parseJson(text) as { error?: string | { message?: string } };
    const message = typeof error === 'string' ? error : error?.message;
    if (message) return message;
  } catch {
    // No JSON: the status must do.
  }
  return `HTTP ${status}`;
}

async function request(method: string, url: string, { body, form, token }: Sent = {}): Promise<unknown> {
  const stop = new AbortController();
  // A body that stalls would keep its caller waiting as long as an answer that never begins.
  const timer = setTimeout(() => stop.abort(), ANSWER_MS);
  try {
    const answer = await fetch(url, {
      method,
      cache: 'no-store',
      signal: stop.signal,
      headers: {
        ...(token ? { authorization: `Bearer ${token}` } : {}),
        ...(form ? { 'content-type': 'application/x-www-form-urlencoded' } : {}),
        ...(body === undefined ? {} : { 'content-type': 'application/json' }),
      },
      ...(form ? { body: new URLSearchParams(form).toString() } : {}),
      ...(body === undefined ? {} : { body: JSON.stringify(body) }),
    });
    const text = await readText(answer, MOST_BYTES);
    if (!answer.ok) throw new HttpError(answer.status, errorText(answer.status, text));
    return text ? parseJson(text) : {};
  } finally {
    clearTimeout(timer);
  }
}

export function postJson<Answer = Plain>(url: string, body: unknown, token?: string): Promise<Answer> {
  return request('POST', url, { body, token }) as Promise<Answer>;
}

export function postForm<Answer = Plain>(url: string, form: Record<string, string>): Promise<Answer> {
  return request('POST', url, { form }) as Promise<Answer>;
}

/** The address of a document or collection. */
export const doc = (path: string) => `${base}/${path}`;

/** A document's full name, for the writes of a commit. */
export const name = (path: string) => `${PLACE}/${path}`;

export const fields = (document: RawDocument | null | undefined): Plain => plainOf(document?.fields);

/** Null when there is no such document. */
export async function getRaw(path: string, token?: string): Promise<RawDocument | null> {
  try {
    return (await request('GET', doc(path), { token })) as RawDocument;
  } catch (error) {
    if (error instanceof HttpError && error.code === 404) return null;
    throw error;
  }
}

export async function get(path: string, token?: string): Promise<Plain | null> {
  const document = await getRaw(path, token);
  return document && fields(document);
}

/** Sets the fields that are named and leaves the document's others; a map is replaced whole. */
export async function patch(path: string, data: Plain, token?: string): Promise<void> {
  const mask = Object.keys(data).map((key) => `updateMask.fieldPaths=${encodeURIComponent(key)}`);
  await request('PATCH', `${doc(path)}?${mask.join('&')}`, { body: { fields: encode(data) }, token });
}

interface ListOptions {
  limit?: number;
  token?: string | undefined;
  orderBy?: string;
  newestFirst?: boolean;
}

/** A collection's documents, each with its id. */
export async function list(
  collection: string,
  options: ListOptions = {},
): Promise<[id: string, data: Plain][]> {
  const { limit = 50, token, orderBy, newestFirst = false } = options;
  const direction = newestFirst ? 'DESCENDING' : 'ASCENDING';
  const structuredQuery = {
    from: [{ collectionId: collection }],
    limit,
    ...(orderBy ? { orderBy: [{ field: { fieldPath: orderBy }, direction }] } : {}),
  };
  const rows = await postJson<{ document?: RawDocument }[]>(`${base}:runQuery`, { structuredQuery }, token);
  return rows.flatMap(({ document }) =>
    document ? [[document.name.split('/').at(-1) ?? '', fields(document)] as [string, Plain]] : [],
  );
}

/** Saves all writes together or none. */
export async function commit(writes: readonly Write[], token?: string): Promise<void> {
  await postJson(`${base}:commit`, { writes }, token);
}
