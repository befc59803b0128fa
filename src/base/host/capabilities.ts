// The capabilities of each platform.
import { deviceInfo } from './device'
import { pageGlobal, platformName } from './page'
import { setScreenSaver, tizenApplication } from './tizen'

export const FAIRPLAY = 'com.apple.fps'
export const WIDEVINE = 'com.widevine.alpha'

type Decoder = {
  /** How many videos can play at the same time. */
  maxVideos: number
  /** Whether audio occupies the decoder as well. */
  isUsedByAudio: boolean
  /** Whether a video may be loaded while an ad plays before it. */
  canLoadDuringAd: boolean
  /** Whether a video fails if it keeps its source while the application is in the background. */
  isLostInBackground: boolean
}

type Capabilities = {
  decoder: Decoder
  /** The DRM system for protected streams. */
  keySystem: typeof WIDEVINE | typeof FAIRPLAY
  /** The kinds of stream addresses that the platform plays, the best first. */
  streams: readonly ('ios_tvos' | 'tizen_webos' | 'standard_url')[]
  /** Whether segmented streams (HLS and DASH) can be downloaded. */
  canDownloadStreams: boolean
  casting: 'Chromecast' | 'AirPlay'
  /** How a press on the device's back button arrives: as a key, or as a step back in the history. */
  back: 'key' | 'history'
  /** Names of keys by their codes, which take precedence over those that the platforms share. */
  keys?: Readonly<Record<number, string>>
  /** Each media element has to be unlocked during a press before it may play audio. */
  unlocksAudioPerElement?: true
  /** The video player closes when the application goes to the background. */
  closesPlayerInBackground?: true
  /** Playback speeds other than the normal one have no effect, or distort the audio. */
  hasFixedPlaybackRate?: true
  maxVideoSize?: readonly [width: number, height: number]
  /** Needed where the screen saver would appear over a playing video. */
  setScreenSaver?: (isOn: boolean) => void
  /** Returns an object whose `exit` closes the application. */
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
  // A downloaded stream needs one of these APIs.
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
    // Sent by some remote controls while rewind or fast forward is held.
    keys: { 10232: 'rewind', 10233: 'fastForward' },
    closesPlayerInBackground: true,
    // Larger H.264 videos may fail.
    maxVideoSize: [1920, 1080],
    setScreenSaver,
    application: tizenApplication,
  },
  webos: { ...TELEVISION, hasFixedPlaybackRate: true },
  androidtv: ANDROID_TV,
  // Fire TV sends hosted pages no key for back.
  firetv: { ...ANDROID_TV, back: 'history' },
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

/** Browsers on an iPhone or iPad are based on Safari, whatever they call themselves. */
const isSafariBased = () => /iPhone|iPad|iPod|Macintosh(?!.*(Chrome|Firefox)\/)/.test(deviceInfo.userAgent())
