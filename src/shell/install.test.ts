/*
 * Exercises the repair of the engine's profile on real folders, and the flags chosen for different
 * browsers. A one-word note inside each folder says whose it is, so reading the note after a step
 * shows which folder ended up as the profile. The first test is one long sequence: each step
 * starts from the folders that the step before left behind.
 */
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { flagsFor } from './browser.ts';
import { bringBackOld, forgetOld, withNewProfile } from './install.ts';
import { canKeepIn } from './profile.ts';

let userData = '';
const profile = () => join(userData, 'engine');
const noteIn = (folder: string) => join(folder, 'whose');

/**
 * Overwrites the note when the folder is there already, so a case can turn the present profile
 * into another one.
 */
function make(folder: string, whose: string): void {
  mkdirSync(folder, { recursive: true });
  writeFileSync(noteIn(folder), whose);
}
const whose = () => readFileSync(noteIn(profile()), 'utf8');

/**
 * Leaves a half-made profile behind before it throws, so going back has to delete that one first
 * and can't merely rename.
 */
const fails = async () => {
  make(profile(), 'nobody');
  throw new Error('No better');
};

beforeEach(() => {
  userData = mkdtempSync(join(tmpdir(), 'profile-'));
});
afterEach(() => rmSync(userData, { recursive: true }));

it("never loses the viewer's profile in a repair, wherever it is cut off", async () => {
  make(profile(), 'viewer');
  await expect(withNewProfile(userData, fails)).rejects.toThrow('No better');
  expect(whose()).toBe('viewer');

  // Cut off after the old one was set aside, then with a new one beside it.
  make(`${profile()}.old`, 'viewer');
  rmSync(profile(), { recursive: true });
  // With only the set-aside folder left, the place must still count as usable, though no profile
  // stands there.
  expect(await canKeepIn(userData)).toBe(true);
  await bringBackOld(userData);
  expect(whose()).toBe('viewer');
  make(`${profile()}.old`, 'viewer');
  make(profile(), 'nobody');
  await bringBackOld(userData);
  expect(whose()).toBe('viewer');
  await expect(withNewProfile(userData, fails)).rejects.toThrow('No better');
  expect(whose()).toBe('viewer');

  // A successful attempt leaves the old profile beside the new one. Only forgetOld marks the new
  // one as proven and then deletes the old.
  await withNewProfile(userData, async () => make(profile(), 'new'));
  await forgetOld(userData);
  expect(whose()).toBe('new');
  expect(existsSync(`${profile()}.old`)).toBe(false);

  // On Windows a scanner may have held the old one, so that it is still there.
  make(`${profile()}.old`, 'viewer');
  // The mark left by forgetOld decides here: without it, the old profile would replace the new
  // one.
  await bringBackOld(userData);
  expect(whose()).toBe('new');
  // The leftover is deleted before the present profile is set aside, so a failed attempt brings
  // back "new" and not "viewer".
  await expect(withNewProfile(userData, fails)).rejects.toThrow('No better');
  expect(whose()).toBe('new');
});

it('tells each browser what it needs to hear', () => {
  const edge = flagsFor('C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe', 'win32');
  const chrome = flagsFor('C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe', 'win32');
  for (const flags of [edge, chrome]) {
    expect(flags).toEqual(
      expect.arrayContaining(['--edge-skip-compat-layer-relaunch', '--do-not-de-elevate']),
    );
  }
  expect(edge).not.toContain('--kiosk');
  expect(chrome).toContain('--kiosk');
  expect(flagsFor('/usr/bin/chromium', 'linux')).not.toContain('--do-not-de-elevate');
});
