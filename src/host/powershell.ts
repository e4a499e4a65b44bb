// The system's own shell, for the few things that only Windows itself can tell or do. It shows no window.
import { join } from 'node:path';

export const POWERSHELL = join(
  process.env.SystemRoot ?? 'C:\\Windows',
  'System32/WindowsPowerShell/v1.0/powershell.exe',
);

export const powershellArguments = (script: string) => ['-NoProfile', '-NonInteractive', '-Command', script];
