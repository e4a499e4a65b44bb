// The settings that go in when building, and how a script ends that can't go on.
import { readFileSync } from 'node:fs';

/** @param {string} problem @returns {never} */
export function stop(problem) {
  console.error(problem);
  process.exit(1);
}

/** What the file that PARLUNE_CONFIG names has to say. */
export function readSettings() {
  const file = process.env.PARLUNE_CONFIG;
  try {
    return file ? { ...JSON.parse(readFileSync(file, 'utf8')) } : {};
  } catch {
    return stop(`PARLUNE_CONFIG names no file with valid JSON: ${file}`);
  }
}
