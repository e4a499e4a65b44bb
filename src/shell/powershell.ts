// The system's own command shell, for the few things that only Windows itself can tell or do. It shows no window.
import { execFile } from 'node:child_process';
import { join } from 'node:path';
import { promisify } from 'node:util';

export const POWERSHELL = join(
  process.env.SystemRoot ?? 'C:\\Windows',
  'System32/WindowsPowerShell/v1.0/powershell.exe',
);

export const powershellArguments = (script: string) => ['-NoProfile', '-NonInteractive', '-Command', script];

/** A newer PowerShell hands down where its own modules are, and this one can't load them. */
export function powershellOptions(env: NodeJS.ProcessEnv = process.env) {
  const known = Object.entries(env).filter(([name]) => name.toLowerCase() !== 'psmodulepath');
  return { env: Object.fromEntries(known), windowsHide: true };
}

/** Runs a script and gives what it wrote; values reach it as `$env:NAME`, never as a part of it. */
export async function askPowershell(script: string, values: Record<string, string> = {}): Promise<string> {
  const options = powershellOptions({ ...process.env, ...values });
  const { stdout } = await promisify(execFile)(POWERSHELL, powershellArguments(script), options);
  return stdout.trim();
}
