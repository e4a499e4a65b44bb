// What the radio's section and its page, which runs in a frame, say to each other. A request's id is the page's own.

/** The one key that is the window's own wherever it is pressed. */
export const FULL_SCREEN = 'F11';

export type FromPage =
  | { radio: true; feed: string; id: string }
  /** The page has nothing left to close. */
  | { radio: true; exit: true }
  /** A box lies over the page, or no longer does. */
  | { radio: true; box: boolean }
  /** Somebody pressed this key, or a button of the mouse, which the window doesn't hear. */
  | { radio: true; pressed: string };

export type ToPage =
  | { radio: true; feedId: string; ok: boolean; text: string }
  | { radio: true; back: true }
  /** Something covers the window and wants it silent, or no longer does. */
  | { radio: true; hold: boolean }
  /** Style variables with their values. */
  | { radio: true; theme: Readonly<Record<string, string>> };

/** The message, when the event brings one of ours from this window. */
export function messageFrom<Message>(
  { data, source }: MessageEvent,
  sender: WindowProxy | null,
): Message | undefined {
  return sender && source === sender && Object(data).radio === true ? (data as Message) : undefined;
}
