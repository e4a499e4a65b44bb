// The channel list at its real size: reading it, and what each letter typed in the search costs.
import { chips, pressChip, setQuery, visibleChannels } from '../src/ui/channels/channels.ts';
import { convertChecked, parseM3u } from '../src/ui/channels/playlist.ts';
import { numberOthers } from '../src/ui/channels/sources.ts';
import { change } from '../src/ui/channels/state.ts';
import { median, report, times } from './report.ts';

const CHANNELS = 12_000;
const RUNS = 41;
const LANGUAGES = ['Urdu', 'Hindi', 'English', 'Arabic', 'French', 'Spanish', 'Turkish'];
const GENRES = ['News', 'Music', 'Movies;Family', 'Sports', 'Undefined', 'Kids'];

const of = (list: readonly string[], place: number) => list[place % list.length];

function entry(place: number): string {
  const country = String.fromCharCode(65 + (place % 26), 65 + (Math.floor(place / 26) % 6));
  const details = [
    `tvg-id="Channel${place}.${country.toLowerCase()}"`,
    `tvg-logo="https://pictures.test/logos/${country}/channel-${place}.png"`,
    `tvg-country="${country}"`,
    `tvg-language="${of(LANGUAGES, place)}"`,
    `tvg-genre="${of(GENRES, place)}"`,
    `quality="${of(['480', '720', '1080', ''], place)}"`,
  ];
  const agent = place % 20 ? '' : '#EXTVLCOPT:http-user-agent=Mozilla/5.0 (Television)\n';
  const address = `https://stream-${place % 400}.test/live/${country}/${place}/index.m3u8?token=${place * 7919}`;
  return `#EXTINF:-1 ${details.join(' ')},Channel ${place} ${of(GENRES, place)}\n${agent}${address}\n`;
}

const text = Array.from({ length: CHANNELS }, (_, place) => entry(place)).join('');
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
