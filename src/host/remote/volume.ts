// The system's volume keys, pressed by a hidden system shell that stays open. Windows only.
import { type ChildProcess, spawn } from 'node:child_process';
import { POWERSHELL, powershellArguments, powershellOptions } from '../../shell/powershell.ts';

export type VolumeKey = 'up' | 'down' | 'mute';

/** One press of a system volume key is 2 %; a remote's step is 4 %. */
const PRESSES: Readonly<Record<VolumeKey, number>> = { up: 2, down: 2, mute: 1 };

const SCRIPT = `
Add-Type -Namespace Parlune -Name Keys -MemberDefinition '[DllImport("user32.dll")] public static extern void keybd_event(byte key, byte scan, uint flags, UIntPtr extra);'
$codes = @{ up = 175; down = 174; mute = 173 }
while ($null -ne ($word = [Console]::In.ReadLine())) {
  $code = $codes[$word]
  if ($code) {
    [Parlune.Keys]::keybd_event($code, 0, 0, [UIntPtr]::Zero)
    [Parlune.Keys]::keybd_event($code, 0, 2, [UIntPtr]::Zero)
  }
}`;

interface Volume {
  press(key: VolumeKey): void;
  /** Ends the shell. */
  close(): void;
}

const openShell = (): ChildProcess =>
  spawn(POWERSHELL, powershellArguments(SCRIPT), {
    ...powershellOptions(),
    stdio: ['pipe', 'ignore', 'ignore'],
  });

export function windowsVolume(open = openShell, platform: string = process.platform): Volume {
  let shell: ChildProcess | undefined;

  function start(): ChildProcess {
    const started = open();
    // The next press starts a new one.
    const lost = () => {
      if (shell === started) shell = undefined;
    };
    started.on('error', lost);
    started.on('exit', lost);
    started.stdin?.on('error', lost);
    return started;
  }

  return {
    press(key) {
      if (platform !== 'win32') return;
      try {
        shell ??= start();
        shell.stdin?.write(`${key}\n`.repeat(PRESSES[key]));
      } catch {
        shell = undefined;
      }
    },
    close() {
      shell?.stdin?.end();
      shell = undefined;
    },
  };
}
