// All that is supplied with a build: addresses, ids and lists. A JSON file named by PARLUNE_CONFIG when
// building replaces any of them. Secrets never stand here; see `build.ts`.

type Sites = readonly (readonly [title: string, url: string])[];

/** Services that are open to everybody, under their real addresses. */
const PUBLIC = {
  /** Google's OAuth service: codes for signing in on a screen without a keyboard, and their tokens. */
  oauthService: 'https://oauth2.googleapis.com',
  /** Where the viewer types that code. */
  devicePage: 'https://www.google.com/device',
  /** Where the viewer's city and country are looked up by the internet address. */
  geolocation: 'https://get.geojs.io/v1/ip/geo.json',
  /** The weather by place, below "/v1". */
  weatherService: 'https://api.open-meteo.com',
  /** The official weather warnings of Canada and of the United States. */
  canadaAlerts: 'https://api.weather.gc.ca',
  statesAlerts: 'https://api.weather.gov',
  /** Currency rates, below "/v6". */
  ratesService: 'https://open.er-api.com',
  /** How the stock markets stand, below "/v8". */
  marketsService: 'https://query1.finance.yahoo.com',
  /** The feeds whose top stories take turns. */
  newsFeeds: [
    { source: 'Dawn', url: 'https://www.dawn.com/feeds/home' },
    { source: 'CBC News', url: 'https://www.cbc.ca/webfeed/rss/rss-topstories' },
    { source: 'NDTV', url: 'https://feeds.feedburner.com/ndtvnews-top-stories' },
  ] as readonly { source: string; url: string }[],
  /** Pictures of traffic cameras: Ontario's highways, and Toronto's expressways. */
  ontarioCameras: 'https://511on.ca',
  torontoCameras: 'https://opendata.toronto.ca',
  /** Named beside the pictures of Finland's cameras, as their licence asks. */
  finnishRoads: 'digitraffic.fi',
  /**
   * The community directory of radio stations. Its mirrors are "<name>.api.<domain>"; the first one named here
   * stands for all of them.
   */
  radioDirectory: { domain: 'radio-browser.info', hosts: ['all', 'de1', 'de2'] },
  /** Host names of the video services whose pages the library plays, without "www"; the main one first. */
  videoServices: {
    youtube: { sites: ['youtube.com', 'music.youtube.com', 'youtube-nocookie.com'], short: 'youtu.be' },
    dailymotion: { sites: ['dailymotion.com', 'geo.dailymotion.com'], short: 'dai.ly' },
    vimeo: { site: 'vimeo.com', player: 'player.vimeo.com' },
    bilibili: 'bilibili.tv',
  },
  /** Where the browser section looks for words; they go behind it. */
  webSearch: 'https://www.google.com/search?q=',
  /** The browser's start page: titles with their addresses. */
  videoSites: [
    ['YouTube', 'https://www.youtube.com/'],
    ['Bilibili', 'https://www.bilibili.tv/en/'],
    ['iQIYI', 'https://www.iq.com/'],
    ['WeTV', 'https://wetv.vip/en'],
    ['Viki', 'https://www.viki.com/'],
    ['Dailymotion', 'https://www.dailymotion.com/'],
    ['Tamasha', 'https://tamashaweb.com/'],
    ['Zee5', 'https://www.zee5.com/'],
    ['JioHotstar', 'https://www.hotstar.com/'],
    ['MX Player', 'https://www.mxplayer.in/'],
    ['Vimeo', 'https://vimeo.com/watch'],
    ['Twitch', 'https://www.twitch.tv/'],
  ] as Sites,
  /** Services that show films free of charge and legally, in Canada too. */
  filmSites: [
    ['Tubi', 'https://tubitv.com/'],
    ['Pluto TV', 'https://pluto.tv/'],
    ['Plex', 'https://watch.plex.tv/'],
    ['CBC Gem', 'https://gem.cbc.ca/'],
    ['CTV', 'https://www.ctv.ca/'],
    ['NFB films', 'https://www.nfb.ca/'],
    ['Kanopy', 'https://www.kanopy.com/'],
    ['Hoopla', 'https://www.hoopladigital.com/'],
  ] as Sites,
  everydaySites: {
    google: 'https://www.google.com/',
    weather: 'https://www.timeanddate.com/weather/',
    cricket: 'https://www.espncricinfo.com/live-cricket-score',
    urduNews: 'https://www.bbc.com/urdu',
    wikipedia: 'https://www.wikipedia.org/',
    recipes: 'https://www.allrecipes.com/',
  },
  /** Opens WhatsApp with the message in its query, for the viewer to choose who gets it. */
  messageService: 'https://api.whatsapp.com/send',
  /** Host names, with all below them, whose requests never get a channel's headers. */
  notStreams: [
    'googleapis.com',
    'google.com',
    'gstatic.com',
    'youtube.com',
    'ytimg.com',
    'googlevideo.com',
    'github.com',
    'githubusercontent.com',
    'cloudflare.com',
    'jsdelivr.net',
    'open-meteo.com',
    'geojs.io',
  ] as readonly string[],
  /** Networks of ads and trackers, with all below them, that the browser section blocks. */
  adHosts: [
    // Exchanges for display ads, and their trackers.
    'doubleclick.net',
    'googlesyndication.com',
    'googleadservices.com',
    'adnxs.com',
    'adsrvr.org',
    'amazon-adsystem.com',
    'pubmatic.com',
    'rubiconproject.com',
    'openx.net',
    'casalemedia.com',
    'criteo.com',
    'criteo.net',
    'smartadserver.com',
    'adform.net',
    'advertising.com',
    'bidswitch.net',
    'contextweb.com',
    'lijit.com',
    'sharethrough.com',
    'indexww.com',
    'media.net',
    'yieldmo.com',
    '33across.com',
    'gumgum.com',
    'teads.tv',
    '3lift.com',
    'sonobi.com',
    'moatads.com',
    'adsafeprotected.com',
    'doubleverify.com',
    'serving-sys.com',
    'mathtag.com',
    'zedo.com',
    'adroll.com',
    // Recommended content.
    'taboola.com',
    'outbrain.com',
    'revcontent.com',
    'mgid.com',
    'zergnet.com',
    // Pop-ups and push messages.
    'popads.net',
    'popcash.net',
    'propellerads.com',
    'onclickads.net',
    'adsterra.com',
    'exoclick.com',
    'juicyads.com',
    'hilltopads.net',
    'clickadu.com',
    'evadav.com',
    // Audience measurement.
    'scorecardresearch.com',
    'quantserve.com',
    'bluekai.com',
    'krxd.net',
    'demdex.net',
    'exelator.com',
    'imrworldwide.com',
    'chartbeat.com',
  ] as readonly string[],
  /** The camera maker's site, where the viewer stays signed in. */
  cameraDomain: 'wyze.com',
  /** Its page for watching the cameras. */
  cameraPage: 'https://my.wyze.com/live',
};

/** The maker's own services have no address until a build is given one: the stand-ins take their place. */
const MAKER = {
  /** Channel playlists, guide, library lists, the locked channel pages; azan recordings and translations below "/quran". */
  tvHost: 'https://tv.standin.test',
  /** Where the TV host was before; addresses of that time are still about. */
  oldTvHost: 'https://old-tv.standin.test',
  /** The app store's site, and where it was before. */
  appsHost: 'https://store.standin.test',
  oldAppsHost: 'https://old-store.standin.test',
  controlHost: 'https://control.standin.test',
  /** The maker's own domain. */
  makerDomain: 'standin.test',
  /** The assistant's live service, with a slash at the end. */
  assistantService: 'https://assistant.standin.test/',
  /** Where the assistant's links may lead, with all below them. */
  assistantLinks: [
    'tv.standin.test',
    'store.standin.test',
    'assistant.standin.test',
    'pages.standin.test',
  ] as readonly string[],
  /** Logos and ready-made schedules of the own channels. */
  channelHost: 'https://channel.standin.test',
  /** Promo videos under "/media/". */
  downloadsServer: 'https://downloads.standin.test',
  /** The app store's list of approved versions. */
  appList: 'https://store.standin.test/apps.json',
  /** Installers, below "/apk". */
  downloadHost: 'https://downloads.standin.test',
  /** Who must have signed a downloaded installer. */
  publisher: 'Parlune',
  /** The cloud project's document database, without a path. */
  documentService: 'https://documents.standin.test',
  /** Its identity and token services, down to their version: these two end in "/v1". */
  identityService: 'https://identity.standin.test/v1',
  tokenService: 'https://token.standin.test/v1',
  /** The cloud project's web key and id: its access rules, not these, decide who may do what. */
  apiKey: 'stand-in',
  projectId: 'parlune',
  /** The sign-in client of the kind "TVs and Limited Input devices". */
  tvClientId: 'stand-in',
  /** In lower case. */
  adminEmail: 'owner@standin.test',
  website: 'https://www.standin.test',
  privacyPage: 'https://www.standin.test/privacy',
  businessSite: 'https://business.standin.test',
  /** Where the phone's remote-control app is to be had. */
  remoteAppPage: 'https://store.standin.test/remote',
  /** Pictures of the built-in channels. */
  imageHost: 'https://pictures.standin.test',
  /** Recitations of the Quran, a file for each ayah, below "/data". */
  recitationService: 'https://recitations.standin.test',
  /** The streams of the built-in MTA channels. */
  mtaHost: 'https://mta.standin.test',
  /** Its old hosts, which public channel lists still name. */
  mtaOldHosts: [
    'old-1.mta.standin.test',
    'old-2.mta.standin.test',
    'old-3.mta.standin.test',
  ] as readonly string[],
  /** The maker's domains, whose requests never get a channel's headers. */
  makerDomains: ['tv.standin.test', 'channel.standin.test'] as readonly string[],
};

type Config = typeof PUBLIC & typeof MAKER;

/** The public services, too, in a build without settings: its screens live without any connection. */
const STAND_INS: Partial<Config> = {
  geolocation: 'https://place.standin.test/v1/ip/geo.json',
  weatherService: 'https://weather.standin.test',
  canadaAlerts: 'https://alerts.standin.test',
  statesAlerts: 'https://alerts.standin.test',
  ratesService: 'https://rates.standin.test',
  marketsService: 'https://markets.standin.test',
  newsFeeds: [
    { source: 'Dawn', url: 'https://news.standin.test/feeds/home' },
    { source: 'CBC News', url: 'https://news.standin.test/webfeed/rss/rss-topstories' },
    { source: 'NDTV', url: 'https://news.standin.test/ndtvnews-top-stories' },
  ],
  ontarioCameras: 'https://roads.standin.test',
  torontoCameras: 'https://roads.standin.test',
  radioDirectory: { domain: 'radio.standin.test', hosts: ['all', 'north', 'south'] },
  webSearch: 'https://search.standin.test/?q=',
  cameraDomain: 'wyze.standin.test',
  cameraPage: 'https://my.wyze.standin.test/live',
};

export const DEFAULTS: Config = { ...PUBLIC, ...MAKER };

declare const SUPPLIED_CONFIG: Partial<Config>;

const hasSettings = Object.keys(SUPPLIED_CONFIG).length > 0;

export const CONFIG: Config = { ...DEFAULTS, ...(hasSettings ? {} : STAND_INS), ...SUPPLIED_CONFIG };
