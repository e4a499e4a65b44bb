// What is remembered of a page as long as it isn't loaded again, and what outlasts that.

interface Pick {
  /** The camera that the page's picker is worked for. */
  target: string;
  opens: number;
  /** Time of the last opening. */
  at: number;
  gaveUp: boolean;
}

export const memory = {
  /** For each camera, when it was first found without moving picture. */
  since: new Map<string, number>(),
  /** Cameras whose retry button was pressed. */
  tries: new Set<string>(),
  pick: undefined as Pick | undefined,
  /** The account's cameras, in the page's order. */
  names: [] as string[],
  /** Elements whose effects were switched off; see `placing.ts`. */
  freed: [] as HTMLElement[],
  /** When something was last typed into the sign-in form. */
  loginAt: 0,
  keepsSession: false,
};

/** The times kept under a name in the site's own storage, as far back as counts. */
export function recent(name: string, forMs: number): number[] {
  try {
    const times: unknown = JSON.parse(localStorage.getItem(name) ?? '[]');
    return Array.isArray(times) ? times.filter((time) => Date.now() - time < forMs) : [];
  } catch {
    return [];
  }
}

/** Adds the time now; false when it can't be kept. */
export function note(name: string, forMs: number): boolean {
  try {
    localStorage.setItem(name, JSON.stringify([...recent(name, forMs), Date.now()]));
    return true;
  } catch {
    return false;
  }
}
