// The files of taught answers: fetched once in a run, with copies for when there is no connection.
import { CONFIG } from '../../config.ts';
import { fetchCached } from '../frame/store.ts';
import { parseAnswers, type TaughtAnswer } from './answers.ts';

const ANSWERS = `${CONFIG.tvHost}/assets/site-help/`;
/** This program's own answers come first, the general ones last. */
const ANSWER_FILES = [
  'parlune-dudav',
  'parlune-browser',
  'parlune-home',
  'tovella',
  'storiva',
  'general',
] as const;
/** Nobody waits longer for them. */
const LIMIT_MS = 6000;

/** By the files' order, as they arrive. */
const arrived: TaughtAnswer[][] = [];
let loading: Promise<unknown> | undefined;

const readFile = async (name: string, place: number) => {
  const file = await fetchCached<unknown>(`parli:${name}`, `${ANSWERS}${name}.json`, { json: true }).catch(
    () => null,
  );
  arrived[place] = parseAnswers(file);
};

/** All answers, or those that are there after a while. */
export async function taughtAnswers(): Promise<readonly TaughtAnswer[]> {
  if (!loading && !arrived.flat().length) {
    loading = Promise.all(ANSWER_FILES.map(readFile)).finally(() => {
      loading = undefined;
    });
  }
  await Promise.race([loading, new Promise((done) => setTimeout(done, LIMIT_MS))]);
  return arrived.flat();
}
