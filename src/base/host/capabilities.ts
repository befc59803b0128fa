// The capabilities of each platform. The build names its platform; only in browsers the user agent decides whether it
// is an Apple device.
import { deviceInfo } from './device'
import { pageGlobal, platformName } from './page'
import { setScreenSaver, tizenApplication } from './tizen'

export const FAIRPLAY = 'com.apple.fps'
export const WIDEVINE = 'com.widevine.alpha'

type Decoder = {
  /** How many videos can play at the same time. */
  maxVideos: number
  /** Whether audio occupies the decoder as well. The same applies to a title that is paused or only loaded. */
  isUsedByAudio: boolean
  /** Whether a video may be loaded while an ad plays before it. */
  canLoadDuringAd: boolean
  /**
   * Whether a video fails if it keeps its source while the application is in the background. So the source is removed
   * there, and loaded again when the viewer returns.
   */
  isLostInBackground: boolean
}

type Capabilities = {
  decoder: Decoder
  /** The DRM system for protected titles. */
  keySystem: typeof WIDEVINE | typeof FAIRPLAY
  /** Which of a channel's stream addresses the platform plays, the best first. */
  streams: readonly ('ios_tvos' | 'tizen_webos' | 'standard_url')[]
  /** Whether segmented streams (HLS and DASH) can be downloaded. */
  canDownloadStreams: boolean
  casting: 'Chromecast' | 'AirPlay'
  /** How a press on back arrives: as a key, or as a step back in the history. */
  back: 'key' | 'history'
  /** Codes of keys that only this platform has, or that mean something else on other platforms. */
  keys?: Readonly<Record<number, string>>
  /**
   * Each media element needs a press of its own before it may play audio. On other platforms, one press is enough for
   * the whole page.
   */
  unlocksAudioPerElement?: true
  /** The player closes when the viewer opens another application. On other platforms it stays open. */
  closesPlayerInBackground?: true
  /** Any playback speed but the normal one has no effect, or distorts the audio. */
  hasFixedPlaybackRate?: true
  maxVideoSize?: readonly [width: number, height: number]
  /** Turns the screen saver on or off. Only needed on platforms where it would appear over a playing video. */
  setScreenSaver?: (isOn: boolean) => void
  /** The platform's object that closes the application. Only needed where a page can't close itself. */
  application?: () => { exit(): void } | undefined
}

const MANY_VIDEOS: Decoder = {
  maxVideos: Number.POSITIVE_INFINITY,
  isUsedByAudio: false,
  canLoadDuringAd: true,
  isLostInBackground: false,
}
const ONE_VIDEO: Decoder = { maxVideos: 1, isUsedByAudio: false, canLoadDuringAd: false, isLostInBackground: false }
const ONE_MEDIA_ELEMENT: Decoder = { ...ONE_VIDEO, isUsedByAudio: true }

const COMPUTER: Capabilities = {
  decoder: MANY_VIDEOS,
  keySystem: WIDEVINE,
  streams: ['standard_url'],
  canDownloadStreams: true,
  casting: 'Chromecast',
  back: 'history',
}

const APPLE: Capabilities = {
  ...COMPUTER,
  keySystem: FAIRPLAY,
  streams: ['ios_tvos'],
  // Only these APIs can play a downloaded stream. iPhones have had one of them since 2023.
  canDownloadStreams: ['MediaSource', 'ManagedMediaSource'].some(pageGlobal),
  casting: 'AirPlay',
  unlocksAudioPerElement: true,
}

const TELEVISION: Capabilities = { ...COMPUTER, decoder: ONE_MEDIA_ELEMENT, streams: ['tizen_webos'], back: 'key' }

const ANDROID_TV: Capabilities = {
  ...TELEVISION,
  decoder: ONE_VIDEO,
  streams: ['standard_url'],
  closesPlayerInBackground: true,
}

const PLATFORMS: Record<string, Capabilities | undefined> = {
  tizen: {
    ...TELEVISION,
    decoder: { ...ONE_MEDIA_ELEMENT, isLostInBackground: true },
    // The codes that a small remote control sends while rewind or fast forward is held.
    keys: { 10232: 'rewind', 10233: 'fastForward' },
    closesPlayerInBackground: true,
    // H.264 video fails in 4K.
    maxVideoSize: [1920, 1080],
    setScreenSaver,
    application: tizenApplication,
  },
  webos: { ...TELEVISION, hasFixedPlaybackRate: true },
  androidtv: ANDROID_TV,
  // Fire TV sends hosted pages no key for back.
  firetv: { ...ANDROID_TV, back: 'history' },
  // This platform plays four videos at the same time, one of which may be protected by DRM.
  vega: { ...TELEVISION, decoder: { ...MANY_VIDEOS, maxVideos: 4, isLostInBackground: true } },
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
  tvos: { ...APPLE, closesPlayerInBackground: true, back: 'key' },
  ios: APPLE,
  web: { ...COMPUTER, streams: ['tizen_webos'] },
}

const SAFARI: Capabilities = { ...APPLE, streams: ['ios_tvos', 'tizen_webos'] }

export const capabilities = (): Capabilities =>
  platformName() === 'web' && isSafariBased() ? SAFARI : (PLATFORMS[platformName()] ?? COMPUTER)

/** On an iPhone or iPad every browser is based on Safari, whatever it calls itself. On a Mac only Safari is. */
const isSafariBased = () => /iPhone|iPad|iPod|Macintosh(?!.*(Chrome|Firefox)\/)/.test(deviceInfo.userAgent())
