// Stands in for whatever a game's rules cue (sounds, bursts, words): takes every call and keeps it as "name value …".

export function listen<Cues extends object>(): { cues: Cues; heard: string[] } {
  const heard: string[] = [];
  const cues = new Proxy({} as Cues, {
    get:
      (_, cue: string) =>
      (...values: unknown[]) =>
        void heard.push([cue, ...values].join(' ')),
  });
  return { cues, heard };
}
