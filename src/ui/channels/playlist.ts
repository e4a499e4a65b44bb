// One entry of a channel playlist, as every picture of the window gets it, and the playlists' grammar.

/** A plain value, never changed in place. Two records with the same `url` are the same channel. */
export interface Channel {
  name: string;
  /** The address played, and the channel's identity everywhere. */
  url: string;
  logo?: string | undefined;
  group?: string | undefined;
  tvgId?: string | undefined;
  language?: string | undefined;
  category?: string | undefined;
  /** In lower case: "pk", "in", "uk". */
  country?: string | undefined;
  userAgent?: string | undefined;
  referrer?: string | undefined;
  /** Further addresses of the same channel, tried after `url`. */
  alternates: string[];
  /** The best picture height that the list's daily check measured. */
  height?: number | undefined;
  /** The number shown and typed; 0 until the channel list gives one. */
  number: number;

  // The library's details.
  /** The day the title first showed up, as written. */
  added?: string | undefined;
  mins?: number | undefined;
  desc?: string | undefined;
  genres?: string[] | undefined;
  year?: number | undefined;
  rating?: number | undefined;
  pub?: string | undefined;
  /** A YouTube video id. */
  trailer?: string | undefined;
  comedy?: boolean | undefined;
  /** The section it belongs in when that is not its genre. */
  section?: string | undefined;
}

type Attributes = Map<string, string>;

/** The name characters before an attribute's equals sign: ASCII letters, digits, "_" and "-". */
function isNameCode(code: number): boolean {
  return (
    (code >= 97 && code <= 122) ||
    code === 45 ||
    (code >= 65 && code <= 90) ||
    (code >= 48 && code <= 57) ||
    code === 95
  );
}

// Lists come from anywhere, with lines of any length: whatever reads a line passes over it once.

function readAttributes(header: string): Attributes {
  const found: Attributes = new Map();
  let end = 0;
  for (let equals = header.indexOf('="'); equals >= 0; equals = header.indexOf('="', end)) {
    let start = equals;
    while (start > end && isNameCode(header.charCodeAt(start - 1))) start -= 1;
    end = equals + 2;
    if (start === equals) continue;
    const close = header.indexOf('"', end);
    if (close < 0) break;
    found.set(header.slice(start, equals).toLowerCase(), header.slice(end, close));
    end = close + 1;
  }
  return found;
}

/** What stands before the first comma outside double quotes in the body of an #EXTINF line. */
export function headerPart(body: string): string {
  let comma = body.indexOf(',');
  let open = body.indexOf('"');
  while (comma >= 0 && open >= 0 && open < comma) {
    const close = body.indexOf('"', open + 1);
    if (close < 0) return body;
    if (comma < close) comma = body.indexOf(',', close);
    open = body.indexOf('"', close + 1);
  }
  return comma < 0 ? body : body.slice(0, comma);
}

const afterColon = (line: string) => line.slice(line.indexOf(':') + 1);

function before(text: string, sign: string): string {
  const end = text.indexOf(sign);
  return end < 0 ? text : text.slice(0, end);
}

/** Blank counts as absent. */
const filled = (text: string | undefined) => (text?.trim() ? text : undefined);

const first = (values: string | undefined) => filled(values && before(values, ';'));

/** A decimal number within bounds. */
function numberIn(text: string | undefined, least: number, most: number): number | undefined {
  if (!text || !/^(\d+(\.\d*)?|\.\d+)$/.test(text.trim())) return undefined;
  const value = Number(text);
  return value >= least && value <= most ? value : undefined;
}

const ofLength = (text: string | undefined, length: number) => (text?.length === length ? text : undefined);

/** What has been read of an entry before its address comes. */
interface Pending {
  title: string;
  attributes: Attributes;
  group: string;
  userAgent: string;
  referrer: string;
}

const nothing = (): Pending => ({ title: '', attributes: new Map(), group: '', userAgent: '', referrer: '' });

function entry(line: string): Pending {
  const body = afterColon(line);
  const header = headerPart(body);
  return { ...nothing(), title: body.slice(header.length + 1).trim(), attributes: readAttributes(header) };
}

function readOption(line: string, pending: Pending): void {
  const option = afterColon(line);
  const key = before(option, '=');
  const value = option.slice(key.length + 1).trim();
  const name = key.trim().toLowerCase();
  if (name === 'http-user-agent') pending.userAgent = value;
  else if (name === 'http-referrer' || name === 'http-referer') pending.referrer = value;
}

function record(url: string, { title, attributes, group, userAgent, referrer }: Pending): Channel {
  const value = (name: string) => attributes.get(name);
  const quality = value('quality') ?? '';
  return {
    name: title || filled(value('tvg-name')) || before(url.slice(url.lastIndexOf('/') + 1), '?'),
    url,
    logo: filled(value('tvg-logo')),
    group: filled(value('group-title') ?? group),
    tvgId: filled(value('tvg-id')),
    language: first(value('tvg-language')),
    category: first(value('tvg-genre')),
    country: first(value('tvg-country'))?.toLowerCase(),
    userAgent: userAgent || value('http-user-agent') || undefined,
    referrer: referrer || value('http-referrer') || undefined,
    alternates: [],
    height: /^\d+$/.test(quality) ? Number(quality) : undefined,
    number: 0,
    added: filled(value('added')),
    mins: numberIn(value('mins'), Number.MIN_VALUE, Number.MAX_VALUE),
    desc: value('desc')?.trim() || undefined,
    genres: (value('genres') ?? '').split(';').flatMap((genre) => genre.trim() || []),
    year: numberIn(value('year'), 1890, 2100),
    rating: numberIn(value('rating'), Number.MIN_VALUE, 10),
    pub: ofLength(value('pub'), 10),
    trailer: ofLength(value('trailer'), 11),
    comedy: value('comedy') === '1',
    section: filled(value('section')),
  };
}

/** The entries of an extended M3U playlist, in file order. */
export function parseM3u(text: string | undefined): Channel[] {
  const channels: Channel[] = [];
  let pending = nothing();
  for (const raw of (text ?? '').split('\n')) {
    // Trimming takes a byte-order mark away as well.
    const line = raw.trim();
    if (!line) continue;
    if (!line.startsWith('#')) {
      channels.push(record(line, pending));
      pending = nothing();
    } else if (/^#EXTINF/i.test(line)) pending = entry(line);
    else if (/^#EXTGRP:/i.test(line)) pending.group = afterColon(line).trim();
    else if (/^#EXTVLCOPT:/i.test(line)) readOption(line, pending);
  }
  return channels;
}

const RENAMED: Readonly<Record<string, string>> = { Undefined: 'Other', Panjabi: 'Punjabi' };

export function languageName(language: string | undefined): string {
  if (!language) return 'Other';
  return Object.hasOwn(RENAMED, language) ? (RENAMED[language] ?? language) : language;
}

export function categoryName(genres: string | undefined): string {
  const name = before(genres ?? '', ';').trim();
  return name && name !== 'Undefined' ? name : 'General';
}

/** The daily-checked lists write languages and genres in their own way. */
export function convertChecked(channels: readonly Channel[]): Channel[] {
  return channels.map((channel) => ({
    ...channel,
    language: languageName(channel.language),
    category: categoryName(channel.category),
  }));
}

/** The adaptive-stream player, the transport-stream player, and the media element by itself. */
export type StreamKind = 'hls' | 'ts' | 'file';

const KINDS: readonly [ending: RegExp, kinds: readonly StreamKind[]][] = [
  [/\.m3u8?$/, ['hls']],
  [/\.ts$/, ['ts']],
  [/\.(mpd|mp4|mkv|aac|mp3|webm)$/, ['file']],
];
const ANY_KIND: readonly StreamKind[] = ['hls', 'ts', 'file'];

/** In which ways to try an address, in order. */
export function streamKinds(url: string): StreamKind[] {
  const path = before(before(url, '?'), '#').toLowerCase();
  return [...(KINDS.find(([ending]) => ending.test(path))?.[1] ?? ANY_KIND)];
}
