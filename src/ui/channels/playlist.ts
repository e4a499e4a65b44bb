// One entry of a channel playlist, as every picture of the window gets it.

/** A plain value, never changed in place. Two records with the same `url` are the same channel. */
export interface Channel {
  name: string;
  /** The address played, and the channel's identity everywhere. */
  url: string;
  logo?: string | undefined;
  group?: string | undefined;
  tvgId?: string | undefined;
  language?: string | undefined;
  category?: string | undefined;
  /** In lower case: "pk", "in", "uk". */
  country?: string | undefined;
  userAgent?: string | undefined;
  referrer?: string | undefined;
  /** Further addresses of the same channel, tried after `url`. */
  alternates: string[];
  /** The best picture height that the list's daily check measured. */
  height?: number | undefined;
  /** The number shown and typed; 0 until the channel list gives one. */
  number: number;

  // The library's details.
  /** The day the title first showed up, as written. */
  added?: string | undefined;
  mins?: number | undefined;
  desc?: string | undefined;
  genres?: string[] | undefined;
  year?: number | undefined;
  rating?: number | undefined;
  pub?: string | undefined;
  /** A YouTube video id. */
  trailer?: string | undefined;
  comedy?: boolean | undefined;
  /** The section it belongs in when that is not its genre. */
  section?: string | undefined;
}
