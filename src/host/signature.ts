// Whose installers may run: those that the maker has signed. Only Windows can tell; elsewhere none ever runs.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { CONFIG } from '../config.ts';
import { askPowershell } from '../shell/powershell.ts';

const CHECK = `
$signature = Get-AuthenticodeSignature -LiteralPath $env:PARLUNE_INSTALLER
if ($signature.Status -eq 'Valid') { $signature.SignerCertificate.GetNameInfo('SimpleName', $false) }`;

export interface Installers {
  /** Whether the maker signed the file and nobody changed it since. */
  verify(file: string): Promise<boolean>;
  /** Runs it silently, apart from the program; fails when it can't be started. */
  run(file: string): Promise<void>;
}

export const INSTALLERS: Installers = {
  async verify(file) {
    if (process.platform !== 'win32') return false;
    return (await askPowershell(CHECK, { PARLUNE_INSTALLER: file })) === CONFIG.publisher;
  },
  async run(file) {
    // "--force-run" opens the program again once it is installed.
    const child = spawn(file, ['/S', '--force-run'], { detached: true, stdio: 'ignore' });
    await once(child, 'spawn');
    child.unref();
  },
};
