// The document database's typed values: each an object with one entry that names its type.

export type Plain = Record<string, unknown>;
export type Fields = Record<string, TypedValue>;
type TypedValue =
  | { stringValue: string }
  | { integerValue: string }
  | { doubleValue: number }
  | { booleanValue: boolean }
  | { timestampValue: string }
  | { mapValue: { fields?: Fields } }
  | { arrayValue: { values?: TypedValue[] } }
  | { nullValue: null };

/** One plain value, typed. A list becomes a map with the keys "0", "1" and so on, as it is stored elsewhere. */
export function value(plain: unknown): TypedValue {
  if (plain instanceof Date) return { timestampValue: plain.toISOString() };
  if (typeof plain === 'number') {
    return Number.isInteger(plain) ? { integerValue: String(plain) } : { doubleValue: plain };
  }
  if (typeof plain === 'boolean') return { booleanValue: plain };
  if (typeof plain === 'object' && plain !== null) return { mapValue: { fields: encode(plain as Plain) } };
  return { stringValue: String(plain ?? '') };
}

export function encode(plain: Plain): Fields {
  return Object.fromEntries(Object.entries(plain).map(([name, entry]) => [name, value(entry)]));
}

export function decode(typed: TypedValue | undefined): unknown {
  if (!typed) return null;
  if ('stringValue' in typed) return typed.stringValue;
  if ('integerValue' in typed) return Number(typed.integerValue);
  if ('doubleValue' in typed) return typed.doubleValue;
  if ('booleanValue' in typed) return typed.booleanValue;
  if ('timestampValue' in typed) return new Date(typed.timestampValue);
  if ('mapValue' in typed) return plainOf(typed.mapValue.fields);
  if ('arrayValue' in typed) return (typed.arrayValue.values ?? []).map(decode);
  return null;
}

export function plainOf(fields: Fields | undefined): Plain {
  return Object.fromEntries(Object.entries(fields ?? {}).map(([name, entry]) => [name, decode(entry)]));
}
