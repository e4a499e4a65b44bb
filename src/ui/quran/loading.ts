// What stands in place of a screen until the Quran's files are read.
import { h } from '../frame/dom.ts';
import { topBar } from './blocks.ts';
import type { Quran, Screen, ScreenRecord } from './section.ts';

export function loadingScreen(quran: Quran, record: ScreenRecord): Screen {
  const line = h('p', quran.t('loading'));
  const spinner = h('div.spinner.static');
  quran.load().then(
    () => quran.isShown(record) && quran.replace(record),
    () => {
      spinner.remove();
      line.textContent = 'Could not open the Quran files. Reinstall Parlune Dudav for PC.';
    },
  );
  return { el: h('div.quran-screen', topBar('', quran.back), h('div.section-loading', spinner, line)) };
}
