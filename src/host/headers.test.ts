/*
 * Checks which requests get stream headers and which pass untouched, by calling streamHeaders
 * directly with made-up channels. The first table expects a certain User-Agent and Referer for
 * each stream request. The second expects the very object back that was handed in.
 */
import { expect, it } from 'vitest';
import { APP_UA, streamHeaders } from './headers.ts';

const OWN = { 'User-Agent': 'Browser', Referer: 'https://own.example/' };
/**
 * Without a ua, the app's own name is sent. Both values of bad.example hold control characters and
 * are dropped, which leaves the request its own Referer.
 */
const CHANNELS = {
  'tv.example': { ua: 'Box', referrer: 'https://site.example/' },
  'quiet.example': { referrer: 'https://site.example/' },
  'bad.example': { ua: 'Box\r\nX-Other: 1', referrer: 'https://site.example/\r' },
};

// A host has to match a key whole, but its port doesn't matter. 'constructor' is found on an
// object only by inheritance, which Object.hasOwn leaves out.
it.each([
  ['a channel with both', 'https://tv.example/live.m3u8', 'xhr', 'Box', 'https://site.example/'],
  ['one without a user agent', 'http://quiet.example:8080/1.ts', 'fetch', APP_UA, 'https://site.example/'],
  ['a piece on another host', 'https://cdn.example/1.ts', 'media', APP_UA, OWN.Referer],
  ['a host below it', 'https://a.tv.example/1.ts', 'other', APP_UA, OWN.Referer],
  ['values that would be headers of their own', 'https://bad.example/1', 'xhr', APP_UA, OWN.Referer],
  ['a host named like a part of every object', 'https://constructor/1', 'xhr', APP_UA, OWN.Referer],
])('gives the stream requests of %s their headers', (_what, url, type, ua, referrer) => {
  const own = { ...OWN };
  expect(streamHeaders(url, type, own, CHANNELS)).toEqual({ 'User-Agent': ua, Referer: referrer });
  expect(own).toEqual(OWN);
});

it.each([
  ['pictures', 'https://tv.example/logo.png', 'image'],
  ['documents', 'https://tv.example/', 'document'],
  ['the cloud project', 'https://firestore.GoogleAPIs.com/v1', 'fetch'],
  ['the maker', 'https://tv.standin.test/list.m3u', 'xhr'],
  ["the program's own files", 'isolated-app://abc/app.js', 'fetch'],
  ['what is no address', 'nonsense', 'xhr'],
])('leaves requests for %s as they are', (_what, url, type) => {
  // Uses toBe because a copy with equal values would pass toEqual.
  expect(streamHeaders(url, type, OWN, CHANNELS)).toBe(OWN);
});
