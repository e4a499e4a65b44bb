// The screens of the Quran section by the names of their records.
import { clockScreen } from './clock/clock.ts';
import { azanSettingsScreen } from './clock/settings.ts';
import { hifzHomeScreen } from './hifz/home.ts';
import { hifzSessionScreen } from './hifz/session.ts';
import { hifzSetupScreen } from './hifz/setup.ts';
import { homeScreen } from './home.ts';
import { lessonScreen } from './qaida/lesson.ts';
import { qaidaMapScreen } from './qaida/map.ts';
import { quizScreen } from './qaida/quiz.ts';
import { readScreen } from './reading/reading.ts';
import { surahsScreen } from './reading/surahs.ts';
import type { Builder, Records } from './section.ts';
import { settingsScreen } from './settings.ts';

/**
 * The mapped type asks for one builder for every name in Records, each taking the record of that
 * very name. A screen added there without an entry here doesn't compile, nor does a builder that
 * needs values its record lacks, such as an id for 'home'.
 */
export const SCREENS: { readonly [Name in keyof Records]: Builder<Name> } = {
  home: homeScreen,
  settings: settingsScreen,
  surahs: surahsScreen,
  read: readScreen,
  prayer: clockScreen,
  azanSettings: azanSettingsScreen,
  qaidaMap: qaidaMapScreen,
  lesson: lessonScreen,
  quiz: quizScreen,
  hifzHome: hifzHomeScreen,
  hifzSetup: hifzSetupScreen,
  hifzSession: hifzSessionScreen,
};
