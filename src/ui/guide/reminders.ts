// The reminders' pop-up, over whatever the window shows.
import { FILM_CHANGE } from '../../shell/webview.ts';
import { find } from '../channels/channels.ts';
import type { Channel } from '../channels/playlist.ts';
import { button, h, toast } from '../frame/dom.ts';
import { focus, focusAgain, isAzanOn, isInPage, push } from '../frame/nav.ts';
import { deafAtFirst } from '../frame/unasked.ts';
import { dueReminder, LATE_MS, type Reminder, reminderId, reminders, removeReminder } from './guide.ts';

/**
 * A reminder is due from one minute before its start to five minutes after, so looks this close
 * together find it while it still counts.
 */
const LOOK_MS = 5000;
/** It stays at least this long, however late it came. */
const LEAST_MS = 5000;

interface ReminderOptions {
  /** Leaves whatever is open and watches the channel. */
  onWatch(channel: Channel): void;
}

/** Watches the reminders until the function returned is called. */
export function startReminders({ onWatch }: ReminderOptions): () => void {
  let isShown = false;

  function look(): void {
    const now = Date.now();
    // A second reminder that falls due meanwhile stays stored, and a later look shows it if it
    // still counts by then.
    const due = isShown || isAzanOn() ? undefined : dueReminder(reminders(now), now);
    if (due) show(due, now);
  }

  function show(reminder: Reminder, now: number): void {
    const { url, channel, number, title, start } = reminder;
    isShown = true;
    const before = document.activeElement;
    const when = h('span');
    const watch = button('Watch', () => {
      // Closing comes first, so that the focus it gives back can't override what watching the
      // channel sets up.
      close();
      const found = find(url);
      if (found) onWatch(found);
      else toast(`${channel} isn't in your channel list now.`);
    });
    const name = [number > 0 && `Channel ${number}: `, h('bdi', channel)];
    const box = h(
      'div.reminder',
      { role: 'dialog' },
      h('h2', '🔔 Reminder'),
      h('p.quiet', when, name),
      h('p.reminder-title', h('bdi', title)),
      h('div.reminder-buttons', watch, button('Dismiss', close)),
      isInPage() && h('p.reminder-way', 'Press Back (Esc) to choose'),
    );
    const tell = () => {
      when.textContent = `Starting ${Date.now() < start ? 'in a minute' : 'now'} on `;
    };
    tell();
    // Shown 60 s before the start, it changes its words after 60 s and closes after 360 s. Shown
    // 298 s after the start, only 2 s would be left, so it stays 5 s.
    const timers = [
      setTimeout(tell, start - now),
      setTimeout(close, Math.max(start + LATE_MS - now, LEAST_MS)),
    ];
    document.body.append(box);
    const handle = deafAtFirst(box, (key) => {
      if (key !== 'back') return false;
      if (isInPage()) focus(watch);
      else close();
      return true;
    });
    const removeLayer = push(box, handle);
    // The box must be in the document by now, since showPopover throws on a detached element.
    settle();
    document.addEventListener(FILM_CHANGE, settle);

    function settle(): void {
      box.popover = document.fullscreenElement ? 'manual' : null;
      // Over a film that fills the screen nothing else would be seen.
      if (box.popover) box.showPopover();
      // Whoever writes there writes on, and comes here with Back.
      else if (!isInPage()) focus(watch);
    }

    function close(): void {
      // Buttons, the Back key and the timer all end here; once the box is gone, a further call
      // does nothing.
      if (!box.isConnected) return;
      document.removeEventListener(FILM_CHANGE, settle);
      const isElsewhere = isInPage();
      timers.forEach(clearTimeout);
      // However it closes, the reminder leaves the store, or the next look would find it still due
      // and show it again.
      removeReminder(reminderId(reminder));
      removeLayer();
      box.remove();
      isShown = false;
      if (!isElsewhere) focusAgain(before);
    }
  }

  look();
  const timer = setInterval(look, LOOK_MS);
  // This ends the looking only; a pop-up already open keeps its own timers.
  return () => clearInterval(timer);
}
