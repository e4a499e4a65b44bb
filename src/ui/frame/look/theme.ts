// The colours of the screens follow the logo of the channel that plays, or stay with a fixed look.

import { get, set } from '../store.ts';
import {
  type Colour,
  FIXED,
  type FixedName,
  fixedVars,
  fromColor,
  parseHex,
  pick,
  toHex,
  type Variables,
} from './colours.ts';
import { glowOf } from './glow.ts';

export { FIXED, type FixedName, parseHex };

const CHANNEL = 'channelColour';
const LOOK = 'fixedColours';
const FADE_STEPS = 6;
const FADE_STEP_MS = 70;
/** Longer than a step of the fade. */
const SETTLED_MS = 100;

/** The channel's colour on screen, also in the middle of a fade. */
let shown: Colour | undefined;
/** The logo that the colours follow. */
let followed: string | undefined;
/** Each logo is read once; null when it has no clear colour. */
const colours = new Map<string, Promise<Colour | null>>();

let settling: ReturnType<typeof setTimeout> | undefined;

function apply(variables: Variables): void {
  const { classList, style } = document.documentElement;
  // Or each button would fade by itself from step to step, and the whole window be drawn anew all the while.
  classList.add('recoloured');
  clearTimeout(settling);
  settling = setTimeout(() => classList.remove('recoloured'), SETTLED_MS);
  for (const [name, value] of Object.entries(variables)) style.setProperty(name, value);
}

function show(colour: Colour): void {
  shown = colour;
  apply(fromColor(colour));
}

const isFixedName = (name: unknown): name is FixedName =>
  typeof name === 'string' && Object.hasOwn(FIXED, name);

/** The fixed look in use; none while the channel gives the colours. */
export function fixedName(): FixedName | undefined {
  const name = get(LOOK);
  return isFixedName(name) ? name : undefined;
}

/** Shows the colours that were chosen, or those of the last channel. */
export function init(): void {
  const name = fixedName();
  const kept = parseHex(String(get(CHANNEL)));
  if (name) apply(fixedVars(name));
  else if (kept) show(kept);
}

/** Chooses a fixed look, or the channel's colours with anything else. False when there is no room to keep that. */
export function pickColours(name?: string): boolean {
  const isKept = set(LOOK, isFixedName(name) ? name : '');
  init();
  return isKept;
}

async function read(logo: string): Promise<Colour | null> {
  const pixels = await pc?.logoPixels?.(logo).catch(() => null);
  return (pixels && pick(pixels)) || null;
}

const mix = (from: Colour, to: Colour, share: number) =>
  from.map((part, place) => Math.round(part + (to[place]! - part) * share)) as unknown as Colour;

/** The channel with this logo plays: its colour fades in, and the logo glows behind the screens. */
export async function follow(logo: string | undefined): Promise<void> {
  if (!logo?.startsWith('https://') || logo === followed) return;
  followed = logo;
  void glowOf(logo).then((glow) => followed === logo && apply({ '--glow': glow }));
  if (fixedName()) return;
  const reading = colours.get(logo) ?? read(logo);
  colours.set(logo, reading);
  const colour = await reading;
  // The viewer may have gone on to another channel, or have chosen a fixed look.
  const isWanted = () => followed === logo && !fixedName();
  if (!colour || !isWanted()) return;
  const primary = () => getComputedStyle(document.documentElement).getPropertyValue('--primary');
  const from = shown ?? parseHex(primary().trim()) ?? colour;
  for (let step = 1; step < FADE_STEPS; step += 1) {
    show(mix(from, colour, step / FADE_STEPS));
    await new Promise((next) => setTimeout(next, FADE_STEP_MS));
    if (!isWanted()) return;
  }
  show(colour);
  set(CHANNEL, toHex(colour));
}
