// A version that doesn't start must never trap the viewer. Crashes in the first half minute are counted, and
// one is enough for the rescue window at the next start. Every crash is kept as a report and sent.
import { arch, release, totalmem, type } from 'node:os';
import type { StateFile } from './state.ts';

const START_WINDOW_MS = 30_000;
const ASK_AGAIN_LATER = [408, 429];

interface CrashParts {
  file: StateFile;
  version: string;
  appId: string;
  /** Milliseconds since the program's start, by a clock that nobody can set. */
  sinceStart(): number;
  /** Posts a report; answers the HTTP status. */
  post(report: object): Promise<number>;
}

export interface Crashes {
  /** `onStart` says so whatever the clock says. */
  recordCrash(thrown: unknown, fatal: boolean, onStart?: boolean): void;
  /** An error in the screens: reported at once, and once a run. */
  recordScreenError(message: string, stack: string): void;
  sendSavedReport(): Promise<void>;
  needsRescue(): boolean;
  /** The newest crash's name and message. */
  lastError(): string | undefined;
  isStarting(): boolean;
  /** The screens are up: a start that lasts clears the count. */
  screensReady(): void;
  /** This version may try again; what happened stays on record. */
  forgive(): void;
  /** Another version takes the place of the one that crashed. */
  forget(): void;
}

function reportOf(error: Error, onStart: boolean, parts: CrashParts): object {
  const text = (value: unknown, longest = Number.POSITIVE_INFINITY) => ({
    stringValue: String(value ?? '').slice(0, longest),
  });
  const memory = Math.round(totalmem() / 1024 ** 3);
  return {
    fields: {
      app: text(parts.appId),
      version: text(parts.version),
      code: { integerValue: '0' },
      device: text(`PC (${arch()}, ${memory} GB)`, 100),
      // The crash list reads the system from this field for every app.
      android: text(`${type()} ${release()}`),
      time: { timestampValue: new Date().toISOString().replace(/\.\d+/, '') },
      error: text(`${error.name}: ${error.message}`, 500),
      stack: text(error.stack, 8000),
      onStart: { booleanValue: onStart },
    },
  };
}

export function createCrashes(parts: CrashParts): Crashes {
  const { file, version } = parts;
  const { state } = file;
  const reported = new Set<string>();
  const isStarting = () => parts.sinceStart() < START_WINDOW_MS;

  function recordCrash(thrown: unknown, fatal: boolean, onStart = isStarting()): void {
    const error = thrown instanceof Error ? thrown : new Error(String(thrown));
    // A damaged file must not stop the report.
    if (!(state.crash instanceof Object)) state.crash = {};
    const crash = state.crash;
    crash.report = reportOf(error, onStart, parts);
    crash.lastError = `${error.name}: ${error.message}`.slice(0, 300);
    if (fatal && onStart) {
      crash.crashes = crash.version === version ? (crash.crashes ?? 0) + 1 : 1;
      crash.version = version;
    }
    file.save();
  }

  async function sendSavedReport(): Promise<void> {
    const report = state.crash?.report;
    if (!report) return;
    const status = await parts.post(report).catch(() => 500);
    if (status >= 500 || ASK_AGAIN_LATER.includes(status)) return;
    // A newer crash may have taken its place meanwhile.
    if (state.crash?.report !== report) return;
    delete state.crash.report;
    file.save();
  }

  function forgive(): void {
    if (!state.crash?.crashes) return;
    state.crash.crashes = 0;
    file.save();
  }

  return {
    recordCrash,
    recordScreenError(message, stack) {
      // An error in a drawing loop comes sixty times a second.
      if (reported.has(message)) return;
      reported.add(message);
      const error = new Error(message);
      error.name = 'ScreenError';
      error.stack = stack || message;
      recordCrash(error, false);
      void sendSavedReport();
    },
    sendSavedReport,
    needsRescue: () => state.crash?.version === version && (state.crash.crashes ?? 0) > 0,
    lastError: () => state.crash?.lastError,
    isStarting,
    screensReady: () => void setTimeout(forgive, Math.max(0, START_WINDOW_MS - parts.sinceStart())).unref(),
    forgive,
    forget() {
      state.crash = {};
      file.save();
    },
  };
}
