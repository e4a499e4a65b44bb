// Whether the system shows notifications. Where it can't, the engine would draw them itself, in a window of its own that
// names no program.
import { execFile } from 'node:child_process';
import { promisify } from 'node:util';

/** Asks on Linux whoever shows them there, as the engine does; it is started by that if need be. */
const QUESTION = [
  '--session',
  '--print-reply',
  '--dest=org.freedesktop.Notifications',
  '/org/freedesktop/Notifications',
  'org.freedesktop.Notifications.GetCapabilities',
];

export async function systemNotifies(): Promise<boolean> {
  if (process.platform !== 'linux') return true;
  return promisify(execFile)('dbus-send', QUESTION, { timeout: 10_000 }).then(
    () => true,
    () => false,
  );
}
