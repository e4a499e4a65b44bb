// The page of the rescue window: put back the version that worked, or try this one again.
import { installCorner } from './frame/corner.ts';
import { set } from './frame/store.ts';

const element = (id: string) => document.getElementById(id) as HTMLElement;
const back = element('back');
const again = element('again');
const say = (text: string) => {
  element('status').textContent = text;
};

back.addEventListener('click', async () => {
  say('Downloading the version that worked…');
  try {
    const answer = await pc?.rescueGoBack?.();
    if (answer && 'opened' in answer) say('The download page is open in your browser.');
  } catch {
    say("The download didn't work. Check the internet connection and try again.");
  }
});
again.addEventListener('click', () => pc?.rescueTryAgain?.());
addEventListener('keydown', (event) => {
  if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return;
  (document.activeElement === back ? again : back).focus();
});

pc?.on?.('install-progress', (part) => say(`Downloading… ${Math.round(part * 100)}%`));
installCorner();
back.focus();

void pc?.rescueInfo?.().then(({ version, lastError }) => {
  // The version that "Go back" puts back must not install this one again by itself.
  back.addEventListener('click', () => set('autoUpdateTried', version));
  element('error').textContent = `Version ${version}${lastError ? `: ${lastError}` : ''}`;
});
