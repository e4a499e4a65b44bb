// The picture of a sky, by the sign that stands for it.
import { h } from '../../frame/dom.ts';
import { WORDS } from '../weather/signs.ts';
import { type Kind, wxFancy } from './wxfancy.ts';

const ART: Readonly<Record<string, Kind>> = {
  '☀': 'sun',
  '🌙': 'moon',
  '🌤': 'partly',
  '🌥': 'partly-night',
  '☁': 'cloudy',
  '🌫': 'fog',
  '🌧': 'rain',
  '❄': 'snow',
  '🌦': 'showers',
  '⛈': 'storm',
};

/** `size` is in units of the information mode, for the drawing itself: its glow and rain reach a little further. */
export function wx(sky: string, size = 20): HTMLElement {
  const sign = sky.replace('\ufe0f', '');
  const canvas = h('canvas', {
    role: 'img',
    'aria-label': WORDS[sign] ?? '',
    'data-wx': ART[sign] ?? 'sun',
  });
  wxFancy.start();
  return h('span.sky', { style: { '--size': 1.35 * size } }, canvas);
}
