// Asks families to bring others: an invitation on the clipboard, and WhatsApp opened with it.
import { CONFIG } from '../../config.ts';
import { dialog, isDialogOpen, toast } from '../frame/dom.ts';
import { get, getTexts, set } from '../frame/store.ts';
import { quiet } from '../frame/unasked.ts';
import { today } from '../frame/util.ts';
import { isAdmin, user } from './account.ts';

const INVITATION = `Free TV, no bills: Parlune Dudav. Get it free: ${CONFIG.website}/ombrin/?ref=friend`;
const NOTE_MS = 6000;

const DAYS = 'share.days';
const ASKED = 'share.asked';
const KEPT_DAYS = 10;
const DAYS_BEFORE_ASKING = 3;
const LATER_MS = 60_000;

async function copy(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return false;
  }
}

export async function share(): Promise<void> {
  const isCopied = await copy(INVITATION);
  pc?.openExternal?.(`${CONFIG.messageService}?text=${encodeURIComponent(INVITATION)}`);
  const next = 'WhatsApp opens with the message ready: pick your family and press Send.';
  toast(isCopied ? `Copied. ${next}` : next, NOTE_MS);
}

/** Asks once to share the program, when the family has come back to it on a few days. */
export function maybeAsk(): void {
  const days = [...new Set([...getTexts(DAYS), today()])].slice(-KEPT_DAYS);
  set(DAYS, days);
  if (days.length < DAYS_BEFORE_ASKING || get(ASKED) === true || !user() || isAdmin()) return;
  if (isDialogOpen()) {
    setTimeout(() => void quiet().then(maybeAsk), LATER_MS);
    return;
  }
  set(ASKED, true);
  dialog({
    unasked: true,
    title: 'Enjoying Parlune Dudav?',
    body: 'Share it with your family. It is free for them too.',
    buttons: [{ label: 'Share with family', action: share }, { label: 'Not now' }],
  });
}
