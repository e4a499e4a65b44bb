// The record of this build. The build step writes its values in; they stand in no source file.

interface Build {
  /** Dotted numbers, as in 1.3.35. */
  version: string;
  /** The version of the TV app whose screens and rules this build follows. */
  matches: string;
  /** Secret of the TV sign-in client; empty when the build was given none, and then nobody can sign in. */
  tvClientSecret: string;
}

declare const BUILD_RECORD: Build;

export const BUILD: Build = BUILD_RECORD;
