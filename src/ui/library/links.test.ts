/*
 * Runs addresses through the three id readers, the Bilibili check and `playerFor`, and compares
 * exact results. The null rows are near misses in host, path, id length or scheme, since an
 * address wrongly claimed by a reader would no longer play as a plain stream.
 */
import { describe, expect, it } from 'vitest';
import { CONFIG } from '../../config.ts';
import { dailymotionId, isBilibili, playerFor, vimeoId, youtubeId } from './links.ts';

/**
 * Eleven characters, the exact length the reader asks for, with both cases, digits, an underscore
 * and a hyphen among them.
 */
const ID = 'aB3_-678901';

describe('the video of a service page', () => {
  // The address is cut at a second `://`, so the proxy row is left with the host `proxy.test` and
  // gives null. Hosts are compared in small letters, but ids keep their case.
  it.each([
    [youtubeId, `https://youtu.be/${ID}?t=4`, ID],
    [youtubeId, ` HTTPS://www.m.YouTube.com/watch?list=x&v=${ID}#top`, ID],
    [youtubeId, `https://music.youtube.com/watch?v=${ID}`, ID],
    [youtubeId, `https://www.youtube-nocookie.com/embed/${ID}?rel=0`, ID],
    [youtubeId, `https://youtube.com/shorts/${ID}/more`, ID],
    [youtubeId, 'https://youtu.be/tenletters', null],
    [youtubeId, `https://youtube.com/@channel/${ID}`, null],
    [youtubeId, `javascript://youtube.com/embed/${ID}`, null],
    [youtubeId, `https://proxy.test/https://youtube.com/embed/${ID}`, null],
    [dailymotionId, 'https://dai.ly/x8abcde', 'x8abcde'],
    [dailymotionId, 'https://www.dailymotion.com/video/x8abcde_a-title?start=5', 'x8abcde'],
    [dailymotionId, 'https://geo.dailymotion.com/embed/video/X8ABCDE', 'X8ABCDE'],
    [dailymotionId, 'https://dailymotion.com/x8abcde', null],
    [dailymotionId, 'https://dai.ly/x8a', null],
    [vimeoId, 'https://vimeo.com/channels/staff/123456/', '123456'],
    [vimeoId, 'https://player.vimeo.com/video/123456?h=1', '123456'],
    [vimeoId, 'https://vimeo.com/about', null],
    [vimeoId, 'file://vimeo.com/123456', null],
  ])('%o reads %s', (read, url, id) => expect(read(url)).toBe(id));
  // The path needs `video` or `play` and then a digit. `notbilibili.tv` fails for want of a dot
  // before the site's name.
  it.each([
    ['https://www.bilibili.tv/en-US/video/42', true],
    ['https://m.bilibili.tv/play/42/7', true],
    ['https://bilibili.tv/trending', false],
    ['https://notbilibili.tv/video/42', false],
  ])('%s on Bilibili: %s', (url, expected) => expect(isBilibili(url)).toBe(expected));
});

it.each([
  [
    `https://youtu.be/${ID}`,
    'page',
    `${CONFIG.tvHost}/channel/film.html?app=1&v=${ID}&t=Me%20%26%20You&b=pc`,
  ],
  ['https://dai.ly/x8abcde', 'page', 'https://www.dailymotion.com/embed/video/x8abcde?autoplay=1'],
  ['https://vimeo.com/123456', 'page', 'https://player.vimeo.com/video/123456?autoplay=1'],
  ['https://bilibili.tv/video/42', 'site', 'https://bilibili.tv/video/42'],
  ['https://files.test/film.mp4', 'stream', 'https://files.test/film.mp4'],
])('%s plays as a %s', (url, kind, target) => {
  // Only the YouTube page is given the name, whose `&` must become `%26` or it would end the `t`
  // parameter.
  expect(playerFor({ url, name: 'Me & You' })).toEqual({ kind, url: target });
});
