// All pieces of the screens together, for whoever works on their look. `scripts/pieces.js` takes its picture in
// every set of colours. The class "lit" stands for the highlight, of which a real screen has one.

import { button, type Child, dialog, h } from '../../src/ui/frame/dom.ts';
import { barButton, ICON_NAMES, icon } from '../../src/ui/frame/icons.ts';
import { FIXED, fixedVars, fromColor, type Variables } from '../../src/ui/frame/look/colours.ts';
import { loading, message } from '../../src/ui/frame/section.ts';
import { logo, tileLabel } from '../../src/ui/home/common.ts';

/**
 * Holds the fixed sets under their own names, then three that are worked out from one colour. Were
 * a name to occur twice, the later set would win.
 */
const LOOKS: Readonly<Record<string, Variables>> = {
  ...Object.fromEntries(Object.keys(FIXED).map((name) => [name, fixedVars(name as keyof typeof FIXED)])),
  // The hardest channels: a blue that is dark by itself, a red like the program's own, and a yellow.
  'A blue channel': fromColor([30, 60, 200]),
  'A red channel': fromColor([220, 40, 50]),
  'A yellow channel': fromColor([240, 200, 40]),
};

/**
 * For buttons that are here only to be looked at.
 */
const nothing = () => {};
const url = '';
/**
 * Without a file name `logo` stays undefined, which shows how a channel looks that has no picture.
 */
const channel = (number: number, name: string, file?: string) => ({
  url,
  alternates: [],
  number,
  name,
  logo: file && `pictures/logos/${file}.svg`,
});

type Mark = 'on' | 'lit' | 'folder' | '';
/**
 * `classList.add` throws on an empty string, so the empty mark, which means none, is filtered out
 * first. The same element comes back with its own type, so calls can be nested.
 */
const marked = <Made extends Element>(element: Made, ...marks: Mark[]): Made => {
  element.classList.add(...marks.filter(Boolean));
  return element;
};
const chip = (words: string, mark: Mark = '') => marked(h('button.chip', { focus: true }, words), mark);

/**
 * The name stands in a `bdi`, which keeps the direction of an Urdu name from moving the number and
 * the star beside it. A channel without a star hands on `false` as the child.
 */
function row(one: ReturnType<typeof channel>, hasStar: boolean, ...marks: Mark[]): HTMLElement {
  const number = h('span.channel-number', one.number, hasStar && h('span', '★'));
  return marked(
    h('button.channel', { focus: true }, logo(one), number, h('bdi.channel-name', one.name)),
    ...marks,
  );
}

/**
 * The first of the further children goes before the words, the others after them. For "Home" that
 * puts the icon in front and the ✓ behind; with none given, the words stand alone.
 */
function line(name: string, about: string, mark: Mark = '', ...rest: Child[]): HTMLElement {
  const words = h('span', h('span.row-name', name), h('span.row-about', about));
  const [first, ...others] = rest;
  return marked(h('button.row', { focus: true }, first, words, others), mark);
}

const tile = (one: ReturnType<typeof channel>, mark: Mark, ...rest: Child[]) =>
  marked(h('button.tile', { focus: true }, logo(one), tileLabel(one), rest), mark);

/**
 * The picture's `alt` is empty because the name is written beside it, and would otherwise be read
 * out twice.
 */
const poster = (file: string, name: string, about: string, ...marks: Mark[]) =>
  marked(
    h(
      'button.poster',
      { focus: true },
      h(
        'span.poster-case',
        h(
          'span.poster-picture',
          h('img.cover', { src: `pictures/posters/${file}.webp`, alt: '' }),
          h('span.new', 'NEW'),
        ),
        h('span.poster-name', name),
      ),
      h('span.poster-about', about),
    ),
    ...marks,
  );

/**
 * Kept in a variable because `wear` writes the name of the set into it; until the first call it is
 * empty.
 */
const title = h('h2');
const group = (...children: Child[]) => h('div.group', children);
// The samples hold the cases that strain a layout: names in Urdu and Hindi, long names, a channel
// without a logo (231), and pieces with and without marks. The pictures have relative addresses,
// so they are found only from the right folder.
document.body.append(
  h(
    'div.pieces',
    h(
      'div.column',
      title,
      group(ICON_NAMES.map((name) => icon(name, 'big'))),
      group(ICON_NAMES.map((name) => icon(name))),
      group(
        button('Save', nothing),
        marked(button('Watch', nothing), 'lit'),
        barButton('library', 'Library', nothing),
      ),
      group(chip('All', 'on'), chip('Urdu'), chip('Hindi', 'lit'), chip('Kids')),
      marked(h('input', { focus: true, value: 'safar' }), 'lit'),
      h(
        'div.channels',
        row(channel(138, 'چراغ ڈراما', 'chiragh'), true),
        row(channel(204, 'Fieldside Sports', 'field'), true, 'on'),
        row(channel(102, 'Dastaan Entertainment', 'dastaan'), false, 'lit'),
        row(channel(231, 'झरोखा'), false),
      ),
    ),
    h(
      'div.column',
      h('h1.section-title', '📅 TV Guide  چراغ'),
      group('★ ☆ ← ✓ ✕ ☐ ☑ ▶ ◀ ▲ ▼ ▸ ⇅ ⇄ ☰ ▦ ⌫ 📅 🕘 🔔 📁 🔍 🔊 🔇 📺 📻 🌐 ⚙️ 🔀 🎬 🎲'),
      group('🌙 ☀️ ☁️ 🌤 🌥 🌫 🌧 🌦 ⛈ ❄️ 🌡 🎻 👑 ☪'),
      line(
        'Home',
        'One channel with the channel list beside it',
        'lit',
        icon('home'),
        h('span.row-mark', '✓'),
      ),
      line('Strip', 'A big channel on top, channel tiles along the bottom', '', icon('viewDay')),
      line('☑ Picture quality: HD', '517 channels. Untick to hide them.'),
      line('☐ Picture quality: SD', '286 channels.', 'on'),
      group(
        button('←', nothing, 'icon'),
        marked(button('▶', nothing, 'icon'), 'lit'),
        barButton('settings', 'Settings', nothing, 3),
        marked(barButton('share', 'Share', nothing), 'lit'),
      ),
      group(
        marked(h('button.chip.filled', { focus: true }, '★ Added this week (14)'), 'on'),
        h('button.chip.filled', { focus: true }, 'Movies (212)'),
      ),
      h('input', { focus: true, placeholder: 'Search channels' }),
      h('div.waiting', loading('Loading…'), message('Nothing here yet.')),
    ),
    h(
      'div.column.wide',
      group(
        tile(channel(101, 'Subh News from Every Province', 'subh'), ''),
        tile(
          channel(204, 'Fieldside Sports', 'field'),
          'on',
          h('span.tile-star', '★'),
          h('span.tile-mark', '🔊'),
        ),
        tile(channel(103, 'دریچہ', 'dareecha'), 'lit'),
      ),
      h(
        'div.posters',
        poster('door', 'Neela Darwaza', 'Series · 2 new episodes', 'folder'),
        poster('rain', 'Baarish Ke Baad', 'Movies · 2 h 8 min', 'lit'),
        poster('dune', 'Ret Ka Safar', 'Movies · 1 h 37 min'),
      ),
      group(
        h('div.picture', { focus: true }, h('img', { src: 'pictures/posters/boat.webp', alt: '' })),
        marked(
          h('div.picture', { focus: true }, h('img', { src: 'pictures/posters/over.webp', alt: '' })),
          'lit',
        ),
      ),
    ),
  ),
  h('div.toast', 'چراغ ڈراما added to Favorites'),
);
// Counted from 0, so the highlight begins on "Cancel".
dialog({
  title: 'Sign out?',
  body: 'You can sign in again any time.',
  buttons: [{ label: 'Sign out' }, { label: 'Cancel' }],
  focusIndex: 1,
});

// A module's names can't be reached from outside, so these two go on the window. A script can walk
// through `looks` and call `wear` with each name.
Object.assign(window, {
  looks: Object.keys(LOOKS),
  // Puts a set of colours on the root element, where every piece inherits it. Variables of the set
  // before stay unless the new one names them too, so all sets should name the same ones. An
  // unknown name changes only the title.
  wear(name: string) {
    title.textContent = name;
    for (const [variable, value] of Object.entries(LOOKS[name] ?? {})) {
      document.documentElement.style.setProperty(variable, value);
    }
  },
});
