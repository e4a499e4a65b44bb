// Settings' two boxes with ticks: the countries and the languages of the channel list.
import { allLanguages, setLanguages, state } from '../channels/channels.ts';
import { MIX, pickedCountries, pickSource, SOURCE_ALL, SOURCE_MIX, setSource } from '../channels/sources.ts';
import { dialog, focusButton, h } from '../frame/dom.ts';

interface Tick {
  name: string;
  isOn(): boolean;
  press(): void;
}

function tickBox(title: string, ticks: readonly Tick[], save: () => void, hint?: string): void {
  const draw = () => {
    for (const [place, { name, isOn }] of ticks.entries()) {
      const row = rows[place];
      if (row) row.textContent = `${isOn() ? '☑' : '☐'}  ${name}`;
    }
  };
  const rows = ticks.map(({ press }) =>
    focusButton('row.pick', () => {
      press();
      draw();
    }),
  );
  draw();
  dialog({
    title,
    wide: true,
    beside: true,
    body: [hint && h('p', hint), h('div.picklist.scroll', rows)],
    buttons: [{ label: 'Save', action: save }, { label: 'Cancel' }],
    // The first row: a button that had the highlight for a moment would cool down visibly.
    focusIndex: -1,
  });
}

export function pickCountries(onChanged: () => void): void {
  const all = MIX.map(({ code }) => code);
  const picked = new Set(pickedCountries(state.source) ?? (state.source === SOURCE_MIX ? all : []));
  let isEverything = state.source === SOURCE_ALL;
  tickBox(
    'Choose countries',
    [
      {
        name: 'All countries (every free channel we checked)',
        isOn: () => isEverything,
        press() {
          isEverything = !isEverything;
        },
      },
      ...MIX.map(({ code, title }) => ({
        name: title,
        isOn: () => !isEverything && picked.has(code),
        press() {
          // A tick that doesn't show while everything is ticked doesn't come back with another.
          if (isEverything) picked.clear();
          if (!picked.delete(code)) picked.add(code);
          isEverything = false;
        },
      })),
    ],
    () => {
      const codes = all.filter((code) => picked.has(code));
      const isMix = codes.length === 0 || codes.length === all.length;
      void setSource(isEverything ? SOURCE_ALL : isMix ? SOURCE_MIX : pickSource(codes));
      onChanged();
    },
  );
}

export function pickLanguages(onChanged: () => void): void {
  const chosen = new Set(state.languageFilter);
  // What was ticked hides channels also when none of them speaks it any more: it must be there to untick.
  const names = new Set([...allLanguages(), ...chosen]);
  tickBox(
    'Languages',
    [...names].map((name) => ({
      name,
      isOn: () => chosen.has(name),
      press() {
        if (!chosen.delete(name)) chosen.add(name);
      },
    })),
    () => {
      setLanguages(chosen);
      onChanged();
    },
    'Tick the languages to show. None ticked shows every language.',
  );
}
