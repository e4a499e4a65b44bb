// Stands in for what a game lets be heard and seen: takes every call and keeps it as "name value …".

export function listen<Effects extends object>(): { effects: Effects; heard: string[] } {
  const heard: string[] = [];
  const effects = new Proxy({} as Effects, {
    get:
      (_, effect: string) =>
      (...values: unknown[]) =>
        void heard.push([effect, ...values].join(' ')),
  });
  return { effects, heard };
}
