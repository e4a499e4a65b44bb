// The phone remote's language: one message a line, its fields separated by tabs, the first one naming it.
import type { NetworkInterfaceInfo } from 'node:os';

export const PORT = 8737;
/** The service's type on the home network, over TCP. */
export const SERVICE = 'plremote';
export const MAX_CHANNELS = 1000;
const LONGEST_FIELD = 500;

/** Android's codes: arrows, OK, Enter, Back, Menu, channel up and down, last channel, captions, digits, Home. */
export const ALLOWED_KEYS: ReadonlySet<number> = new Set([
  ...[19, 20, 21, 22, 23, 66, 4, 82, 166, 167, 229, 175],
  ...[7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 3],
]);

export type Field = string | number | null | undefined;

export const clean = (field: Field): string =>
  String(field ?? '')
    .replace(/[\t\r\n]/g, ' ')
    .slice(0, LONGEST_FIELD);

export const line = (...fields: Field[]): string => `${fields.map(clean).join('\t')}\n`;

/** The fields of a received line; none when it is blank. */
export const parse = (text: string): string[] => (text.trim() ? text.replace(/\r$/, '').split('\t') : []);

export const isChannelNumber = (text: string): boolean => /^\d{1,8}$/.test(text);
export const isModeId = (text: string): boolean => /^[a-z\d]{1,20}$/i.test(text);

export const pcName = (host: string): string => `Parlune Dudav on ${host || 'this PC'} (PC)`;

/** `pcName`, with the host's name shortened to the 63 bytes that a service's name may have. */
export function serviceName(host: string): string {
  const letters = [...host];
  while (Buffer.byteLength(pcName(letters.join(''))) > 63) letters.pop();
  return pcName(letters.join(''));
}

/** The PC's address on the home network. */
export function localAddress(
  interfaces: Record<string, readonly NetworkInterfaceInfo[] | undefined>,
): string | undefined {
  const found = Object.values(interfaces)
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => address);
  return (
    found.find((address) => address.startsWith('192.168.')) ??
    found.find((address) => /^(10|172\.(1[6-9]|2\d|3[01]))\./.test(address)) ??
    found[0]
  );
}
