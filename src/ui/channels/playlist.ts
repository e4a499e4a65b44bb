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

  // The library's details, absent from live channels.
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

/** What has been read of an entry before its address comes. */
interface Pending {
  channel: Channel;
  /** These stand on lines of their own. */
  group: string;
  userAgent: string;
  referrer: string;
}

function nothing(): Pending {
  // Live channels make up the long lists: their fields are there from the start, a film's only when given.
  const channel: Channel = {
    name: '',
    url: '',
    logo: undefined,
    group: undefined,
    tvgId: undefined,
    language: undefined,
    category: undefined,
    country: undefined,
    userAgent: undefined,
    referrer: undefined,
    alternates: [],
    height: undefined,
    number: 0,
  };
  return { channel, group: '', userAgent: '', referrer: '' };
}

const afterColon = (line: string) => line.slice(line.indexOf(':') + 1);

function before(text: string, sign: string): string {
  const end = text.indexOf(sign);
  return end < 0 ? text : text.slice(0, end);
}

/** Blank counts as absent. Most texts begin with a visible letter: seeing that is quicker than trimming. */
function filled(text: string): string | undefined {
  const code = text.charCodeAt(0);
  return (code > 32 && code < 127) || text.trim() ? text : undefined;
}

const first = (values: string) => filled(before(values, ';'));

/** A decimal number within bounds. */
function numberIn(text: string, least: number, most: number): number | undefined {
  const value = /^\s*(\d+(\.\d*)?|\.\d+)\s*$/.test(text) ? Number(text) : Number.NaN;
  return value >= least && value <= most ? value : undefined;
}

const ofLength = (text: string, length: number) => (text.length === length ? text : undefined);

type Fill = (channel: Channel, value: string) => void;

const into =
  <Field extends keyof Channel>(field: Field, read: (value: string) => Channel[Field]): Fill =>
  (channel, value) => {
    channel[field] = read(value);
  };

const FILLS: readonly (readonly [name: string, fill: Fill])[] = [
  ['tvg-name', into('name', (value) => filled(value) ?? '')],
  ['tvg-logo', into('logo', filled)],
  // A blank one keeps the entry out of every group.
  ['group-title', into('group', (value) => value)],
  ['tvg-id', into('tvgId', filled)],
  ['tvg-language', into('language', first)],
  ['tvg-genre', into('category', first)],
  ['tvg-country', into('country', (value) => first(value)?.toLowerCase())],
  ['http-user-agent', into('userAgent', (value) => value || undefined)],
  ['http-referrer', into('referrer', (value) => value || undefined)],
  ['quality', into('height', (value) => (/^\d+$/.test(value) ? Number(value) : undefined))],
  ['added', into('added', filled)],
  ['mins', into('mins', (value) => numberIn(value, Number.MIN_VALUE, Number.MAX_VALUE))],
  ['desc', into('desc', (value) => value.trim() || undefined)],
  ['genres', into('genres', (value) => value.split(';').flatMap((genre) => genre.trim() || []))],
  ['year', into('year', (value) => numberIn(value, 1890, 2100))],
  ['rating', into('rating', (value) => numberIn(value, Number.MIN_VALUE, 10))],
  ['pub', into('pub', (value) => ofLength(value, 10))],
  ['trailer', into('trailer', (value) => ofLength(value, 11))],
  ['comedy', into('comedy', (value) => value === '1')],
  ['section', into('section', filled)],
];

interface Attribute {
  /** Finds it behind another one, up to its value. */
  opening: RegExp;
  fill: Fill;
}

const ATTRIBUTES = new Map<string, Attribute>(
  FILLS.map(([name, fill]) => [name, { opening: new RegExp(`[^\\s",]* ${name}="`, 'y'), fill }]),
);

// Lists come from anywhere, with lines of any length: whatever reads a line passes over it once.

/** A name is looked for backwards from its value, so that long words elsewhere cost nothing. */
const ANY_ATTRIBUTE = /(?<=([\w-]+)=)"([^"]*)"/g;

/** Reads attributes for as long as they stand in the usual order, and says where that ends. */
function readUsual(line: string, usual: Iterable<Attribute>, channel: Channel): number {
  let end = line.indexOf(':') + 1;
  for (const { opening, fill } of usual) {
    opening.lastIndex = end;
    if (!opening.test(line)) continue;
    const close = line.indexOf('"', opening.lastIndex);
    if (close < 0) break;
    fill(channel, line.slice(opening.lastIndex, close));
    end = close + 1;
  }
  return end;
}

/** Reads the attributes in any order, and adds them to the usual ones. */
function readOthers(header: string, usual: Set<Attribute>, channel: Channel): void {
  for (const [, name = '', value = ''] of header.matchAll(ANY_ATTRIBUTE)) {
    const attribute = ATTRIBUTES.get(name.toLowerCase());
    if (!attribute) continue;
    attribute.fill(channel, value);
    usual.add(attribute);
  }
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

function entry(line: string, usual: Set<Attribute>): Pending {
  const pending = nothing();
  const { channel } = pending;
  const rest = line.slice(readUsual(line, usual, channel));
  const header = headerPart(rest);
  if (header) readOthers(header, usual, channel);
  channel.name = rest.slice(header.length + 1).trim() || channel.name;
  return pending;
}

function readOption(line: string, pending: Pending): void {
  const option = afterColon(line);
  const key = before(option, '=');
  const value = option.slice(key.length + 1).trim();
  const name = key.trim().toLowerCase();
  if (name === 'http-user-agent') pending.userAgent = value;
  else if (name === 'http-referrer' || name === 'http-referer') pending.referrer = value;
}

function finish(url: string, { channel, group, userAgent, referrer }: Pending): Channel {
  channel.url = url;
  channel.name ||= before(url.slice(url.lastIndexOf('/') + 1), '?');
  channel.group = filled(channel.group ?? group);
  channel.userAgent = userAgent || channel.userAgent;
  channel.referrer = referrer || channel.referrer;
  return channel;
}

/** The entries of an extended M3U playlist, in file order. */
export function parseM3u(text = ''): Channel[] {
  const channels: Channel[] = [];
  // The entries of a list name their details in one order, which is found out as they are read.
  const usual = new Set<Attribute>();
  let pending: Pending | undefined;
  for (let begin = 0, end = 0; begin < text.length; begin = end + 1) {
    end = text.indexOf('\n', begin);
    if (end < 0) end = text.length;
    // Trimming takes a byte-order mark away as well.
    const line = text.slice(begin, end).trim();
    if (!line) continue;
    if (!line.startsWith('#')) {
      channels.push(finish(line, pending ?? nothing()));
      pending = undefined;
    } else if (/^#EXTINF/i.test(line)) pending = entry(line, usual);
    else if (/^#EXTGRP:/i.test(line)) {
      pending ??= nothing();
      pending.group = afterColon(line).trim();
    } else if (/^#EXTVLCOPT:/i.test(line)) {
      pending ??= nothing();
      readOption(line, pending);
    }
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
