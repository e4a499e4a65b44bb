// The channel list at its real size: reading it, and what each letter typed in the search costs.
import { chips, pressChip, setQuery, visibleChannels } from '../src/ui/channels/channels.ts';
import { convertChecked, parseM3u } from '../src/ui/channels/playlist.ts';
import { numberOthers } from '../src/ui/channels/sources.ts';
import { change } from '../src/ui/channels/state.ts';
import { PLAYLISTS } from '../standin/tv/playlists.ts';
import { median, report, times } from './report.ts';

const RUNS = 41;

const text = PLAYLISTS['/AllChannels.m3u']?.() ?? '';
// A list may end its lines in either way. The fastest runs count: nothing else on the machine was in their way.
const [parsing = [], splitting = []] = times(
  RUNS,
  () => parseM3u(text),
  () => text.split(/\r?\n/),
);
const ratio = Math.min(...parsing) / Math.min(...splitting);
report({ what: 'reading 12,000 channels, against splitting their lines', value: ratio, unit: '×', limit: 6 });

change({ channels: numberOthers(convertChecked(parseM3u(text))), loading: false });
const letters = 'channel 1234 news'.split('').map((_, place, all) => all.slice(0, place + 1).join(''));
let typed = 0;
const [typing = [], pressing = []] = times(
  RUNS,
  () => {
    typed += 1;
    setQuery(letters[typed % letters.length] ?? '');
    visibleChannels();
    chips();
  },
  () => {
    pressChip('Urdu');
    visibleChannels();
    chips();
  },
);
report({ what: 'the view of 12,000 channels, a letter typed', value: median(typing), unit: 'ms', limit: 5 });
report({
  what: 'the view of 12,000 channels, a chip pressed',
  value: median(pressing),
  unit: 'ms',
  limit: 5,
});
