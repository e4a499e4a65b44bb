// Settings' box of the phone remote: how to use it, and turning it on and off.
import type { RemoteState } from '../../bridge.ts';
import { CONFIG } from '../../config.ts';
import { dialog, h, toast } from '../frame/dom.ts';

/**
 * How long the note after turning on stays, in milliseconds: it carries the PC address, which the
 * viewer may have to type on the phone.
 */
const NOTE_MS = 6000;

/**
 * Follows the state it is given, with no call to the host: a null address leaves out the hint to
 * type it, and the note on the Windows question shows only while the remote is off.
 */
const steps = ({ on, address }: RemoteState) =>
  h(
    'div.steps',
    h(
      'p',
      on
        ? 'On. Your phone works Parlune Dudav here: channels, numbers, the channel list, search, voice, modes and the PC volume.'
        : 'Use your phone as the remote for Parlune Dudav on this PC, the same app that works Parlune Dudav on your TV.',
    ),
    h('p', `1. Install Parlune Remote on your phone from Storiva: ${CONFIG.remoteAppPage}`),
    h(
      'p',
      `2. Phone and PC on the same Wi-Fi, then open Parlune Remote and tap this PC in the list${address ? ` (or type its address: ${address}).` : '.'}`,
    ),
    h('p', '3. Type the 4-digit code this screen shows. You only do this once.'),
    !on &&
      h(
        'p.quiet',
        'When you turn it on, Windows may ask to let Parlune Dudav use your network. Choose Allow (private networks).',
      ),
  );

async function turnOn(before: RemoteState): Promise<void> {
  // No host and a failed call both end as undefined, so the state from before stands in. The
  // button that leads here exists only while the remote is off, so the viewer then reads that it
  // could not start.
  const { on, address } = (await pc?.remoteSet?.(true).catch(() => undefined)) ?? before;
  const where = address ? ` (PC address ${address})` : '';
  toast(
    on
      ? `Phone remote is on${where}. Open Parlune Remote on your phone.`
      : 'The phone remote could not start.',
    NOTE_MS,
  );
}

async function turnOff(): Promise<void> {
  await pc?.remoteSet?.(false).catch(() => undefined);
  toast('Phone remote is off.');
}

export async function openPhoneRemote(): Promise<void> {
  const off: RemoteState = { on: false, address: null, code: null };
  // Asked before the box is built, because both its text and its buttons depend on the answer.
  // Without an answer it counts as off, so the box still opens, with "Turn on".
  const state = (await pc?.remoteState?.().catch(() => undefined)) ?? off;
  dialog({
    title: 'Phone remote',
    body: steps(state),
    wide: true,
    buttons: state.on
      ? [{ label: 'OK' }, { label: 'Turn off', action: () => void turnOff() }]
      : [{ label: 'Turn on', action: () => void turnOn(state) }, { label: 'Cancel' }],
  });
}
