// The Settings box: every row says how something stands, and what OK does with it.
import { CONFIG } from '../../config.ts';
import { QUALITIES, type Quality, qualityCounts, setQualities, state, title } from '../channels/channels.ts';
import { MIX, pickedCountries, reload, SOURCE_ALL, SOURCE_MIX, setShowMta } from '../channels/sources.ts';
import { isAdmin, signOut, user } from '../cloud/account.ts';
import { BUILD, signInConfigured } from '../cloud/project.ts';
import { share } from '../cloud/sharing.ts';
import { openSignIn } from '../cloud/signin.ts';
import { dialog, focusButton, h, toast } from '../frame/dom.ts';
import { type FixedName, fixedName, pickColours } from '../frame/look/theme.ts';
import { NOT_KEPT } from '../frame/store.ts';
import { counted } from '../frame/util.ts';
import { equalVolume, setEqualVolume } from '../player/player.ts';
import { openPhoneRemote } from './phone.ts';
import { pickCountries, pickLanguages } from './pickers.ts';
import { checkForUpdate } from './update.ts';

interface SettingsActions {
  /** The countries or the languages changed. */
  onChanged(): void;
  /** Asks whether to leave the program. */
  exit(): void;
}

interface Row {
  /** A function where it can change while the box is open. */
  label: string | (() => string);
  /**
   * Fixed when the rows are built, unlike a label that is a function.
   */
  sub?: string;
  press?(): void;
  /** The box stays open when OK is pressed. */
  stays?: boolean;
}

/** The looks in the order in which OK goes through them; the first is the channel's own colours. */
const LOOKS: readonly { name?: FixedName; label: string }[] = [
  { label: 'Channel colours' },
  { name: 'Pure black', label: 'Black' },
  { name: 'Midnight', label: 'Midnight' },
  { name: 'Ocean', label: 'Ocean' },
  { name: 'Emerald', label: 'Emerald' },
];

const onOff = (on: boolean) => (on ? 'On' : 'Off');

/**
 * The two sources with a meaning of their own come first, then a picked list of countries. Where
 * the source is none of these, the title of the current list stands in.
 */
export function countriesLabel(): string {
  if (state.source === SOURCE_MIX) return 'Pakistani, Indian, Canadian, British and American';
  if (state.source === SOURCE_ALL) return 'All countries';
  const codes = pickedCountries(state.source);
  if (!codes) return title();
  // Keeps the order of the codes. One that MIX doesn't hold still gets a name: "xx" would read
  // "XX".
  return codes
    .map((code) => MIX.find((country) => country.code === code)?.title ?? code.toUpperCase())
    .join(', ');
}

/**
 * Gives a list and not a row, so that rowsOf can spread it: where nobody is signed in and sign-in
 * isn't configured, it is empty and no row appears.
 */
function accountRow(): Row[] {
  const viewer = user();
  if (viewer) {
    return [
      {
        label: `Signed in as ${viewer.name || viewer.email}`,
        sub: `${viewer.email} · Press OK to sign out`,
        // Signing out takes a second OK, and focusIndex 1 is the place of Cancel, so pressing OK
        // twice by mistake signs nobody out.
        press: () =>
          dialog({
            title: 'Sign out?',
            body: 'You can sign in again any time.',
            buttons: [{ label: 'Sign out', action: signOut }, { label: 'Cancel' }],
            focusIndex: 1,
          }),
      },
    ];
  }
  return signInConfigured ? [{ label: 'Sign in', sub: 'Google or email', press: () => openSignIn() }] : [];
}

const qualityLabel = (quality: Quality) => {
  // An empty filter means that nothing is hidden, so every quality then shows a tick.
  const isShown = !state.qualityFilter.size || state.qualityFilter.has(quality);
  return `${isShown ? '☑' : '☐'} Picture quality: ${quality}`;
};

function flipQuality(quality: Quality): void {
  // Works on a copy, and writes an empty filter out as all qualities first. Otherwise the first
  // untick would add that quality to an empty set and show it alone, the opposite of what was
  // asked.
  const shown = new Set<string>(state.qualityFilter.size ? state.qualityFilter : QUALITIES);
  if (!shown.delete(quality)) shown.add(quality);
  // Unticking the last one would leave an empty set, which means "show all" and would bring every
  // tick back. So it is refused and the filter stays as it was.
  if (shown.size) setQualities(shown);
  else toast('Keep at least one quality ticked.');
}

/**
 * Runs once for each opening of the box. The counts, the volume setting, the look and every sub
 * are those of that moment; only labels given as functions are worked out again on each draw.
 */
function rowsOf({ onChanged, exit }: SettingsActions, isPhoneOn: () => boolean): Row[] {
  const counts = qualityCounts();
  const isEqual = equalVolume();
  // findIndex gives -1 for a fixed name that LOOKS doesn't list; Math.max turns that into 0, the
  // channel's own colours, so the label and the step to the next look have a valid place.
  const look = Math.max(
    0,
    LOOKS.findIndex(({ name }) => name === fixedName()),
  );
  const program = `Parlune Dudav for PC ${BUILD.version}`;
  return [
    ...accountRow(),
    { label: 'Choose countries', sub: countriesLabel(), press: () => pickCountries(onChanged) },
    {
      label: 'Languages',
      sub: [...state.languageFilter].join(', ') || 'All languages',
      press: () => pickLanguages(onChanged),
    },
    ...QUALITIES.map((quality) => ({
      label: () => qualityLabel(quality),
      sub: `${counted(counts.get(quality) ?? 0, 'channel')}. Untick to hide them; channels not measured yet always show.`,
      press: () => flipQuality(quality),
      stays: true,
    })),
    {
      label: `Equal volume: ${onOff(isEqual)}`,
      sub: 'Every channel at about the same loudness',
      press() {
        // isEqual dates from the opening of the box, which still holds here: this row closes the
        // box, and the next opening reads it anew. The words tell the new state, hence "off" where
        // it was on.
        const done = `Equal volume is ${isEqual ? 'off' : 'on'}. It applies from the next channel.`;
        toast(setEqualVolume(!isEqual) ? done : NOT_KEPT);
      },
    },
    {
      label: `MTA channels: ${onOff(state.showMta)}`,
      sub: 'Muslim Television Ahmadiyya: 8 free live channels (81 to 88, right after our own channels)',
      press() {
        const on = !state.showMta;
        void setShowMta(on);
        toast(on ? 'MTA channels are on: numbers 81 to 88, and the MTA chip.' : 'MTA channels are off.');
      },
    },
    {
      label: () => `Phone remote: ${onOff(isPhoneOn())}`,
      sub: 'Use the Parlune Remote phone app as the remote for this PC',
      press: () => void openPhoneRemote(),
    },
    {
      label: `Colours: ${LOOKS[look]?.label}`,
      sub: 'Channel colours follow the playing channel; or pick Black, Midnight, Ocean or Emerald',
      press() {
        // Goes round: from Emerald at place 4, (4 + 1) % 5 is 0, the channel's own colours. That
        // entry has no name, so pickColours gets undefined, which stands for no fixed look.
        const next = LOOKS[(look + 1) % LOOKS.length];
        toast(pickColours(next?.name) ? `Colours: ${next?.label}` : NOT_KEPT);
      },
    },
    {
      label: 'Reload the channel list',
      sub: 'Fetch the newest working channels',
      press() {
        void reload();
        toast('Loading the newest channels…');
      },
    },
    { label: 'Check for updates', sub: program, press: () => void checkForUpdate({ manual: true }) },
    ...(isAdmin()
      ? [
          {
            label: 'Try the test version',
            sub: 'Owner only: the newest build before it goes to everyone',
            press: () => void checkForUpdate({ manual: true, test: true }),
          },
        ]
      : []),
    {
      label: 'Share with family',
      sub: 'Send Parlune Dudav to your family on WhatsApp: it is free for them too',
      press: () => void share(),
    },
    {
      label: `Visit ${new URL(CONFIG.website).hostname}`,
      sub: 'Our website, the TV app and the install guide',
      press: () => pc?.openExternal?.(CONFIG.website),
      stays: true,
    },
    {
      label: 'About',
      sub: `${program}, in step with Parlune Dudav ${BUILD.matches} on Android TV`,
      stays: true,
    },
    { label: 'Exit Parlune Dudav', press: exit },
  ];
}

/**
 * Draws at once with the phone remote as off and asks the host afterwards, so the box never waits
 * for the answer. When it comes, isPhoneOn changes and a second draw puts it into the label.
 */
export function openSettings(actions: SettingsActions): void {
  let isPhoneOn = false;
  const rows = rowsOf(actions, () => isPhoneOn);
  const labels = rows.map(() => h('span.row-name.set-label'));
  // Replaces only the text inside the label spans. The buttons stay the same elements, so a redraw
  // doesn't take the focus from the row just pressed.
  const draw = () => {
    for (const [place, { label }] of rows.entries()) {
      labels[place]?.replaceChildren(typeof label === 'string' ? label : label());
    }
  };
  draw();
  const buttons = rows.map(({ sub, press, stays }, place) =>
    focusButton(
      'row.setrow',
      () => {
        // Closes before the press, as many rows open a box of their own and this one must not be
        // closed over it. A row that stays gets its new label from the draw below. The constant
        // close is set further down, before anyone can press.
        if (!stays) close();
        press?.();
        draw();
      },
      h('span', labels[place], sub && h('span.row-about.set-sub', sub)),
    ),
  );
  const close = dialog({ title: 'Settings', wide: true, body: h('div.scroll', buttons) });
  // A refusal is swallowed on purpose: the label then keeps saying "Off", and no unhandled
  // rejection is left behind.
  pc?.remoteState?.().then(
    ({ on }) => {
      isPhoneOn = on;
      draw();
    },
    () => {},
  );
}
