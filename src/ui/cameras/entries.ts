// The viewer's camera accounts as they are kept, and how many of them the wall shows at once.
import { CONFIG } from '../../config.ts';
import { protect } from '../cloud/tokens.ts';
import { get, set } from '../frame/store.ts';

export interface Camera {
  id: string;
  kind: 'wyze';
  name: string;
  url: '';
  host: '';
  /** The account's e-mail address and password, both protected. */
  user: string;
  pass: string;
}

export interface Account {
  email: string;
  password: string;
}

export const MAX = 6;
/** The camera maker's live page. */
export const WYZE_URL = CONFIG.cameraPage;
const LIST = 'cameras.list';

const isWyze = (entry: Partial<Camera> | null) => Boolean(entry?.id) && entry?.kind === 'wyze';

export const load = () => get<Camera[]>(LIST, []).filter(isWyze);
export const save = (list: readonly Camera[]) => set(LIST, list.slice(0, MAX));

/** The entry with this account; fails where the system can't protect it. */
export async function withAccount(camera: Camera, { email, password }: Account): Promise<Camera> {
  const [user, pass] = await Promise.all([protect(email), protect(password)]);
  if (user === undefined || pass === undefined)
    throw new Error("This computer can't keep the account safely.");
  return { ...camera, user, pass };
}

const open = async (text: string) => (text && (await pc?.unprotect?.(text).catch(() => null))) || '';

/** Empty where it can't be read any more. */
export async function accountOf({ user, pass }: Camera): Promise<Account> {
  const [email, password] = await Promise.all([open(user), open(pass)]);
  return { email, password };
}

export const newCamera = (): Camera => ({
  id: crypto.randomUUID(),
  kind: 'wyze',
  name: '',
  url: '',
  host: '',
  user: '',
  pass: '',
});

/** The wall's columns and rows for so many tiles. */
export function grid(n: number): readonly [columns: number, rows: number] {
  if (n <= 1) return [1, 1];
  if (n === 2) return [2, 1];
  return n <= 4 ? [2, 2] : [3, 2];
}

/** How many the wall may show at once; 0 stands for all. */
export const viewsFor = (n: number) => [0, ...[1, 2, 4].filter((view) => view < n)];
export const perPage = (view: number, n: number) => (view <= 0 || view >= n ? Math.max(1, n) : view);
export const pages = (n: number, per: number) => (n <= 0 ? 1 : Math.ceil(n / per));
