// The screens of the Quran section by the names of their records.
import { h } from '../frame/dom.ts';
import { message } from '../frame/section.ts';
import { topBar } from './blocks.ts';
import { hifzHomeScreen } from './hifz/home.ts';
import { hifzSessionScreen } from './hifz/session.ts';
import { hifzSetupScreen } from './hifz/setup.ts';
import { homeScreen } from './home.ts';
import { lessonScreen } from './qaida/lesson.ts';
import { qaidaMapScreen } from './qaida/map.ts';
import { quizScreen } from './qaida/quiz.ts';
import type { Builder, Quran, Records, Screen } from './quran.ts';
import { readScreen } from './reading/reading.ts';
import { surahsScreen } from './reading/surahs.ts';
import { settingsScreen } from './settings.ts';

const later = ({ back }: Quran): Screen => ({
  el: h('div.quran-screen', topBar('', back), message('This comes with a later version.')),
});

export const SCREENS: { readonly [Name in keyof Records]: Builder<Name> } = {
  home: homeScreen,
  settings: settingsScreen,
  surahs: surahsScreen,
  read: readScreen,
  prayer: later,
  azanSettings: later,
  qaidaMap: qaidaMapScreen,
  lesson: lessonScreen,
  quiz: quizScreen,
  hifzHome: hifzHomeScreen,
  hifzSetup: hifzSetupScreen,
  hifzSession: hifzSessionScreen,
};
