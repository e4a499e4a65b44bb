// What a signed-in viewer is asked once, a while after the home screen has come up: whether the place of the
// connection may be recorded, and how the program became known.
import { CONFIG } from '../../config.ts';
import { dialog, isDialogOpen } from '../frame/dom.ts';
import { quiet } from '../frame/unasked.ts';
import { isAdmin, user } from './account.ts';
import { answerHeard, answerLocation, HEARD_CHOICES, heardFrom, locationAnswer } from './records.ts';
import { maybeAsk } from './sharing.ts';

const LOCATION_MS = 8_000;
const HEARD_MS = 28_000;
const HEARD_AFTER_LOCATION_MS = 20_000;
const HEARD_LATER_MS = 30_000;
const SHARE_MS = 90_000;

const mayAsk = () => user() !== null && !isAdmin();

/** Asks after a time, as soon as nobody is pressing anything. */
const ask = (question: () => void, ms: number) => setTimeout(() => void quiet().then(question), ms);

function askLocation(): void {
  if (!mayAsk() || locationAnswer()) return;
  const answer = (agree: boolean) => () => {
    void answerLocation(agree);
    ask(askHeard, HEARD_AFTER_LOCATION_MS);
  };
  dialog({
    unasked: true,
    title: 'Where you watch from',
    body: `Parlune Dudav would like to record the city and country you watch from, worked out from your internet connection (never your GPS or exact address). It is updated each time you open the app, linked to your account, and only the Parlune Dudav owner can see it. You can still watch if you say no. Privacy policy: ${CONFIG.privacyPage}`,
    buttons: [
      { label: 'I agree', action: answer(true) },
      { label: 'No thanks', action: answer(false) },
    ],
  });
}

function askHeard(): void {
  if (!mayAsk() || !locationAnswer() || heardFrom()) return;
  if (isDialogOpen()) {
    ask(askHeard, HEARD_LATER_MS);
    return;
  }
  dialog({
    unasked: true,
    title: 'How did you hear about Parlune Dudav?',
    body: 'Optional, one click. It helps us reach more families like yours. Only the Parlune Dudav owner sees it.',
    wide: true,
    buttons: [...HEARD_CHOICES, ['skip', 'Skip'] as const].map(([key, label]) => ({
      label,
      action: () => void answerHeard(key),
    })),
  });
}

/** The home screen is up. */
export function startQuestions(): void {
  ask(askLocation, LOCATION_MS);
  ask(askHeard, HEARD_MS);
  ask(maybeAsk, SHARE_MS);
}
