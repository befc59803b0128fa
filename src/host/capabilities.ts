// What each platform can do, one record for each. The build says which it is. Only of a page in a browser the user agent
// has to tell whether it is on an Apple device.
import { deviceInfo } from './device'
import { pageGlobal, platformName } from './page'
import { setScreenSaver, tizenApplication } from './tizen'

export const FAIRPLAY = 'com.apple.fps'
export const WIDEVINE = 'com.widevine.alpha'

type Capabilities = {
  decoder: {
    /** How many films play side by side. */
    films: number
    /** A sound takes it too, and so does what stands paused or is only loaded. */
    servesSound: boolean
    /** Whether a film may be loaded while its ad plays. */
    loadsBesideAd: boolean
    /** What keeps its source in the background stands still afterwards: it is let go before, and loaded anew. */
    isLostInBackground: boolean
  }
  /** Of protected titles. */
  keySystem: typeof WIDEVINE | typeof FAIRPLAY
  /** Which of a channel's addresses it plays, the best first. */
  streams: readonly ('ios_tvos' | 'tizen_webos' | 'standard_url')[]
  /** What comes in pieces can be downloaded. */
  keepsStreams: boolean
  casting: 'Chromecast' | 'AirPlay'
  /** How a press on back arrives: as a key, or as a step back in the history. */
  back: 'key' | 'history'
  /** Codes that other devices lack, or mean otherwise. */
  keys?: Readonly<Record<number, string>>
  /** One press lets a page sound. Here each element needs its own. */
  freesEachSound?: true
  /** Whoever opens another application has left the film. Elsewhere it waits for them. */
  closesHiddenFilm?: true
  /** Any speed but the normal one does nothing, or spoils the sound. */
  hasOneSpeed?: true
  largestPicture?: readonly [width: number, height: number]
  /** Where a playing film doesn't keep the screen saver away by itself. */
  setScreenSaver?: (isOn: boolean) => void
  /** What ends it, where a page can't close itself. */
  application?: () => { exit(): void } | undefined
}

const MANY = { films: Number.POSITIVE_INFINITY, servesSound: false, loadsBesideAd: true, isLostInBackground: false }
const ONE_FILM = { films: 1, servesSound: false, loadsBesideAd: false, isLostInBackground: false }
const ONE_ELEMENT = { ...ONE_FILM, servesSound: true }

const COMPUTER: Capabilities = {
  decoder: MANY,
  keySystem: WIDEVINE,
  streams: ['standard_url'],
  keepsStreams: true,
  casting: 'Chromecast',
  back: 'history',
}

const APPLE: Capabilities = {
  ...COMPUTER,
  keySystem: FAIRPLAY,
  streams: ['ios_tvos'],
  // Nothing else plays them afterwards, and iPhones have it since 2023.
  keepsStreams: ['MediaSource', 'ManagedMediaSource'].some(pageGlobal),
  casting: 'AirPlay',
  freesEachSound: true,
}

const TELEVISION: Capabilities = { ...COMPUTER, decoder: ONE_ELEMENT, streams: ['tizen_webos'], back: 'key' }

const ANDROID_TV: Capabilities = { ...TELEVISION, decoder: ONE_FILM, streams: ['standard_url'], closesHiddenFilm: true }

const PLATFORMS: Record<string, Capabilities | undefined> = {
  tizen: {
    ...TELEVISION,
    decoder: { ...ONE_ELEMENT, isLostInBackground: true },
    // Rewind and fast forward, when they are held on a small remote control.
    keys: { 10232: 'rewind', 10233: 'fastForward' },
    closesHiddenFilm: true,
    // H.264 fails in 4K.
    largestPicture: [1920, 1080],
    setScreenSaver,
    application: tizenApplication,
  },
  webos: { ...TELEVISION, hasOneSpeed: true },
  androidtv: ANDROID_TV,
  // Its hosted pages get no key for back.
  firetv: { ...ANDROID_TV, back: 'history' },
  // One of its films may be protected.
  vega: { ...TELEVISION, decoder: { ...MANY, films: 4, isLostInBackground: true } },
  titanos: {
    ...TELEVISION,
    keys: { 8: 'back' },
    application: () => pageGlobal('SmartTvA_API') as { exit(): void } | undefined,
  },
  vidaa: {
    ...TELEVISION,
    keys: { 8: 'back' },
    application() {
      const exit = pageGlobal('Hisense_Exit') as (() => void) | undefined
      return exit && { exit }
    },
  },
  tvos: { ...APPLE, closesHiddenFilm: true, back: 'key' },
  ios: APPLE,
  web: { ...COMPUTER, streams: ['tizen_webos'] },
}

const SAFARI: Capabilities = { ...APPLE, streams: ['ios_tvos', 'tizen_webos'] }

export const capabilities = (): Capabilities =>
  platformName() === 'web' && isSafariBased() ? SAFARI : (PLATFORMS[platformName()] ?? COMPUTER)

/** On an iPhone or iPad every browser is one, whatever it calls itself. On a Mac only Safari is. */
const isSafariBased = () => /iPhone|iPad|iPod|Macintosh(?!.*(Chrome|Firefox)\/)/.test(deviceInfo.userAgent())
