// What the children's screens share: the coloured cards with letters, and the note about a missing voice.
import { h } from '../../frame/dom.ts';
import { btn } from '../blocks.ts';
import type { Quran } from '../section.ts';
import type { Card } from './lessons.ts';

/** Eight colours repeat; all are equally dark, so that no letter looks more important. */
const HUES = [172, 48, 310, 232, 12, 132, 78, 268];

export function letterCard(card: Card, place: number, press: () => void, label = ''): HTMLButtonElement {
  const element = btn(
    'letter-card',
    `card-${place}`,
    press,
    h('span.letter-text', { lang: 'ar', dir: 'rtl' }, card.text),
    label && h('bdi.letter-label.line', label),
  );
  element.style.setProperty('--hue', String(HUES[place % HUES.length]));
  return element;
}

/** Empty while there is a voice. */
export function voiceNote({ speaker, t }: Quran): { element: HTMLElement; draw(): void } {
  const element = h('p.voice-note', { role: 'status' });
  element.classList.toggle('kept', speaker.status !== 'ready');
  return {
    element,
    draw() {
      element.textContent = speaker.status === 'noArabic' ? t('noArabicVoice') : '';
    },
  };
}
