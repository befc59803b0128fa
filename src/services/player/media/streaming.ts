// Plays HLS and DASH in a video element. Import this module dynamically, as it contains the streaming library.
import shaka from 'shaka-player/dist/shaka-player.compiled-es2021'
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { isTV } from '../../../base/app/device/platform'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { isMainAudio } from '../../../base/host/audioRoles'
import { capabilities } from '../../../base/host/capabilities'
import { meaningOfStatus } from '../../../base/host/responseMeaning'
import '../../../base/host/mediaRequests'
import { configureFairPlay, drmSettings } from './licences'
import type { AbrStrategy, Cue, MediaCoreError, MediaCoreSource, PlayerTrack } from './mediaTypes'
import { retryWithGap, watchSegments } from './missingSegments'
import { bufferedMs, createPlaylistRetryDelay } from './playlistRetries'
import { flattenCue } from './streamCues'
import type { Subtitles } from './subtitles'

shaka.polyfill.installAll()

export type StreamingOptions = {
  /** The preferred language of the audio. */
  language?: string
  abrStrategy?: AbrStrategy
  targetBuffer?: number
  buffer?: BufferGoals
}

/** Times are in seconds. */
type BufferGoals = {
  /** The assumed bandwidth before the first measurement, in bits per second. */
  initialBitrate: number
  bufferingGoal: number
  rebufferingGoal: number
  /** How far behind the broadcast a live stream should be, and at which speed it may catch up. */
  live?: { targetLatency: number; maxPlaybackRate: number }
}
type Listeners = {
  onTracks: () => void
  onError: (error: MediaCoreError) => void
  /** Removes the listeners from the video element. */
  signal?: AbortSignal
}

const RETRIES = { maxAttempts: 3, baseDelay: 400, timeout: 15_000 }

/** How long playback may stall on failing requests before the error is reported. */
const STALL_TIMEOUT_MS = { gone: 4000, outage: 20_000 }

/** An unused preload is dropped after this time: that of a live stream would keep requesting its playlist. */
const PRELOAD_LIFETIME_MS = 10_000

const ABR: Record<AbrStrategy, object> = {
  performance: { defaultBandwidthEstimate: 300_000, useNetworkInformation: false, bandwidthUpgradeTarget: 0.7 },
  bandwidth: {},
  quality: { defaultBandwidthEstimate: 20_000_000, useNetworkInformation: false, bandwidthUpgradeTarget: 0.95 },
}

const LOW_LATENCY = {
  lowLatencyMode: true,
  liveSync: {
    enabled: true,
    targetLatency: 3,
    targetLatencyTolerance: 1,
    minPlaybackRate: 0.94,
    maxPlaybackRate: 1.08,
  },
}

const streamingGoals = ({ bufferingGoal, rebufferingGoal, live }: BufferGoals) => ({
  bufferingGoal,
  rebufferingGoal,
  ...(live && {
    liveSync: {
      enabled: true,
      targetLatency: live.targetLatency,
      // Playback isn't slowed down, as the library starts behind the live edge anyway.
      minPlaybackRate: 1,
      maxPlaybackRate: live.maxPlaybackRate,
    },
  }),
})

const audioPreference = (language: string) => ({ language, role: '', label: '', channelCount: 2, codec: '' })

const { Category, Code, Severity } = shaka.util.Error

const isAboutPlaylist = ({ data }: shaka.util.Error): boolean =>
  data.includes(shaka.net.NetworkingEngine.RequestType.MANIFEST)

const preferring = <Item>(items: Item[], fits: (item: Item) => boolean): Item[] =>
  items.some(fits) ? items.filter(fits) : items

/** Ads within a stream may have an audio track without language and label, which is no choice for the viewer. */
const isNamed = ({ language, label }: Pick<shaka.extern.AudioTrack, 'language' | 'label'>): boolean =>
  language !== 'und' || Boolean(label)

type Criteria = shaka.extern.AdaptationSetCriteria

/** The library's default criteria, from the configuration of a player. */
function libraryCriteria(): Criteria {
  const sample = new shaka.Player()
  const { adaptationSetCriteriaFactory } = sample.getConfiguration()
  sample.destroy().catch(() => {})
  return adaptationSetCriteriaFactory()
}

export async function attachStreaming(video: HTMLVideoElement, subtitles: Subtitles, listeners: Listeners) {
  const player = new shaka.Player()
  /** Without a choice, the forced subtitles for the current audio are shown. */
  let chosenText: number | undefined
  let shownText: number | undefined
  // The unused parameter prevents a warning of the library.
  const textDisplayFactory = (_player: unknown) => cueCollector(subtitles, () => shownText !== undefined)

  let usesMainAudio = true
  /** Keeps audio descriptions apart from the main audio. */
  function adaptationSetCriteriaFactory(): Criteria {
    const criteria = libraryCriteria()
    const create = criteria.create.bind(criteria)
    criteria.create = variants => {
      const named = preferring(variants, ({ audio }) => !audio || isNamed(audio))
      const wanted = named.filter(({ audio }) => !audio || isMainAudio(audio) === usesMainAudio)
      const languages = new Set(wanted.map(({ language }) => language))
      return create([...wanted, ...named.filter(({ language }) => !languages.has(language))])
    }
    return criteria
  }
  player.configure({
    textDisplayFactory,
    adaptationSetCriteriaFactory,
    accessibility: { handleForcedSubtitlesAutomatically: false },
  })
  configureFairPlay(shaka, player)
  const { maxVideoSize, hasFixedPlaybackRate, decoder } = capabilities()
  if (maxVideoSize) player.setMaxHardwareResolution(...maxVideoSize)
  // Hides `remote` from the library, whose listeners there might keep the element in memory.
  Object.defineProperty(video, 'remote', { value: undefined, configurable: true })
  // Opening the media source ahead makes the start faster, but might take a shared decoder from another element.
  const opensAhead = !decoder.isUsedByAudio
  await player.attach(video, opensAhead)

  /** When requests began to fail while playback was stalled, or 0. */
  let failingSince = 0
  let hasFailed = false
  const { signal } = listeners
  const onPlaying = () => {
    failingSince = 0
  }
  video.addEventListener('playing', onPlaying, { signal })

  function isStalled(): boolean {
    if (video.paused) return video.readyState < video.HAVE_CURRENT_DATA
    return video.readyState <= video.HAVE_CURRENT_DATA || player.isBuffering()
  }

  /** Retries streaming, and lets the library choose the quality again. */
  function retryStreaming(error: shaka.util.Error, seconds: number): boolean {
    if (!player.retryStreaming(seconds)) return false
    const quality = isAboutPlaylist(error) && player.getVariantTracks().find(({ active }) => active)
    player.configure('abr.enabled', false)
    if (quality) player.selectVariantTrack(quality, true, Number.POSITIVE_INFINITY)
    player.configure('abr.enabled', true)
    return true
  }

  const segments = watchSegments(player, video, error => retryStreaming(error, 0), signal)
  const delayPlaylistRetry = createPlaylistRetryDelay(player, video, isStalled, RETRIES.maxAttempts)

  /** Nothing is requested after an error until the next load. */
  function fail(error: shaka.util.Error): void {
    hasFailed = true
    segments.undoSkip()
    listeners.onError(mediaErrorOf(error))
  }

  player.addEventListener('error', event => {
    const error = (event as CustomEvent<shaka.util.Error>).detail
    if (hasFailed) return event.preventDefault()
    const hasResponse = error.code === Code.BAD_HTTP_STATUS
    const meaning = hasResponse ? meaningOfStatus(error.data[1]) : 'outage'
    // A refused request would probably fail again: its address may have expired, or may be signed for another network.
    const isRefused = meaning === 'refused'
    // With a response, the device counts as online, even if it seems to be offline.
    const isOnline = hasResponse || deviceStore.getState().isConnectedToNetwork
    failingSince = isStalled() && isOnline ? failingSince || elapsedTimeMs() : 0
    const failedFor = failingSince && elapsedTimeMs() - failingSince
    if (error.severity === Severity.RECOVERABLE) {
      // A `handled` failure has switched to another quality, whose playlist is needed at once.
      if (!error.handled && isAboutPlaylist(error)) delayPlaylistRetry()
      // The library keeps requesting a live playlist that fails, so the error is only reported if playback has stalled.
      if (failingSince && (isRefused || failedFor > STALL_TIMEOUT_MS.outage)) fail(error)
      return
    }
    event.preventDefault()
    const isNetwork = error.category === Category.NETWORK
    if (isNetwork && video.paused && !failingSince) {
      video.addEventListener('play', () => retryStreaming(error, 0), { once: true, signal })
      return
    }
    const missing = hasResponse ? segments.missingSegment(error) : undefined
    // A missing segment of a live stream isn't final: playback can continue as soon as the next segments are broadcast.
    const isFinal = meaning !== 'outage' && !(missing && player.isLive())
    const timeout = isRefused ? 0 : isFinal ? STALL_TIMEOUT_MS.gone : STALL_TIMEOUT_MS.outage
    // While the buffer still plays, no failure ends playback.
    const mayRecover = !failingSince || failedFor < timeout
    if (missing && failingSince && mayRecover && segments.skip(missing, error)) return
    // While playback is stalled, the delay grows with the outage, to a quarter of it. Before, the last retry begins when
    // the buffer is used up if a refusal is final then, or a missing segment can be skipped.
    const delay = failingSince
      ? Math.max(1, failedFor / 4000)
      : meaning === 'outage'
        ? 3
        : Math.min(3, bufferedMs(video) / 1000)
    const isRetried = isNetwork && mayRecover && retryStreaming(error, delay)
    if (!isRetried) fail(error)
  })

  function showText(): void {
    const audioLanguage = player
      .getAudioTracks()
      .find(({ active }) => active)
      ?.language.split('-')[0]
    const track = player
      .getTextTracks()
      .find(({ id, forced, language }) =>
        chosenText === undefined ? forced && language.split('-')[0] === audioLanguage : id === chosenText,
      )
    if (track?.id === shownText) return
    shownText = track?.id
    subtitles.setCues([])
    player.selectTextTrack(track ?? null)
  }
  for (const name of ['trackschanged', 'variantchanged']) {
    player.addEventListener(name, () => {
      // The listener may choose subtitles. If the library loaded the forced ones first, they could replace the choice.
      listeners.onTracks()
      if (chosenText === undefined) showText()
    })
  }

  function configure(source: MediaCoreSource, options: StreamingOptions): void {
    const { language = '', abrStrategy = 'bandwidth', targetBuffer, buffer } = options
    // A full reset would also clear the preferred language, and a stream that is still loaded might switch its audio.
    player.configure({ abr: undefined, drm: undefined, manifest: undefined, streaming: undefined })
    player.configure({
      preferredAudio: [audioPreference(language), audioPreference('')],
      abr: {
        ...(buffer
          ? { defaultBandwidthEstimate: buffer.initialBitrate, useNetworkInformation: false }
          : ABR[abrStrategy]),
        // On a television, a quality that drops many frames is avoided for five minutes.
        ...(isTV() && { advanced: { droppedFramesBanDuration: 300 } }),
      },
      drm: { ...drmSettings(source.contentProtection), retryParameters: RETRIES },
      manifest: { retryParameters: RETRIES },
      streaming: {
        retryParameters: RETRIES,
        // Playback continues without subtitles that are refused or invalid.
        ignoreTextStreamFailures: true,
        ...(targetBuffer && { bufferingGoal: targetBuffer }),
        ...(buffer && streamingGoals(buffer)),
        ...(source.lowLatency && LOW_LATENCY),
        ...(hasFixedPlaybackRate && { liveSync: { enabled: false } }),
      },
    })
  }

  let startAt: number | undefined
  player.addEventListener('canupdatestarttime', () => {
    const isNative = player.getLoadMode() !== shaka.Player.LoadMode.MEDIA_SOURCE
    // In a stream without dates, the library would start at the end instead of the requested date.
    if (startAt !== undefined && !isNative && !player.getPresentationStartTimeAsDate()) player.updateStartTime(startAt)
  })

  let preloadedSource: { url: string; loading: Promise<shaka.media.PreloadManager | null> } | undefined
  let preloadTimer: ReturnType<typeof setTimeout> | undefined
  /** The next load waits for this promise, because unloading would abort that load. */
  let unloading: Promise<void> | undefined
  function dropPreload(): void {
    clearTimeout(preloadTimer)
    preloadedSource?.loading.then(preloaded => preloaded?.destroy()).catch(() => {})
    preloadedSource = undefined
  }

  return {
    /** Rejects with a `MediaCoreError`. */
    async load(source: MediaCoreSource, options: StreamingOptions, isWanted: () => boolean): Promise<void> {
      failingSince = 0
      hasFailed = false
      startAt = source.startAt
      chosenText = undefined
      shownText = undefined
      const preloading = preloadedSource?.url === source.url ? preloadedSource.loading : undefined
      if (preloading) preloadedSource = undefined
      else dropPreload()
      const preloaded = await preloading
      await unloading
      if (!isWanted()) return void preloaded?.destroy()
      configure(source, options)
      try {
        if (!player.getMediaElement()) await player.attach(video)
        if (!isWanted()) return void preloaded?.destroy()
        await player.load(preloaded ?? source.url, startOf(source), source.type).catch(error => {
          if (!isWanted()) throw error
          return retryWithGap(player, error, () => player.load(source.url, startOf(source), source.type))
        })
        // The library keeps all preloads in memory until this call, which would also end that of the next channel.
        if (isWanted() && !preloadedSource) player.destroyAllPreloads()
      } catch (error) {
        if ((error as shaka.util.Error).code !== Code.LOAD_INTERRUPTED) throw mediaErrorOf(error)
      }
    },
    /** Prepares a stream that may be played next. */
    preload(source: MediaCoreSource): void {
      dropPreload()
      const config = player.getConfiguration()
      config.drm.servers = {}
      Object.assign(config.drm, drmSettings(source.contentProtection))
      preloadedSource = {
        url: source.url,
        loading: player.preload(source.url, startOf(source), source.type, config).catch(() => null),
      }
      preloadTimer = setTimeout(dropPreload, PRELOAD_LIFETIME_MS)
    },
    unload(): void {
      // `unload(true)` would open the next media source even while the library is being destroyed.
      const openNext = () => (signal?.aborted ? undefined : player.attach(video, opensAhead))
      unloading = player
        .unload(false)
        .then(openNext)
        .catch(() => {})
    },
    /** Lets a plain file use the video element. */
    release(): Promise<void> {
      unloading = Promise.resolve(unloading)
        .then(() => player.detach())
        .catch(() => {})
      return unloading
    },
    destroy(): Promise<void> {
      dropPreload()
      return player.destroy()
    },

    /** The Unix time of the current frame, if the stream carries dates. */
    playheadDate(): number | undefined {
      const isLoaded = player.getLoadMode() > shaka.Player.LoadMode.NOT_LOADED && video.readyState > 0
      const date = isLoaded && player.getPresentationStartTimeAsDate() && player.getPlayheadTimeAsDate()
      return date ? date.getTime() / 1000 : undefined
    },
    isLive: (): boolean => player.isLive(),
    /** Only defined for live streams. */
    availableEnd(): number | undefined {
      const availableDuration = player.isLive() ? player.getSegmentAvailabilityDuration() : null
      return availableDuration === null ? undefined : player.seekRange().start + availableDuration
    },
    /** Also true for a stream with a finite duration that isn't complete yet, such as a programme on air. */
    isOnAir: (): boolean => player.isDynamic(),
    /** Lets playback stay behind the broadcast. */
    leaveLiveEdge(): void {
      if (player.isLive()) player.configure('streaming.liveSync.enabled', false)
    },
    seekRange: () => player.seekRange(),
    /** The quality that is playing, for developers. */
    qualityLabel(): string {
      const { width, height, frameRate, bandwidth, id } = player.getVariantTracks().find(({ active }) => active) ?? {}
      if (id === undefined) return 'no-active-quality'
      return `${width || '?'}x${height || '?'}${frameRate ? `@${frameRate}` : ''} ${Math.round((bandwidth ?? 0) / 1000)}kbps uid=${id}`
    },

    audioTracks(): (PlayerTrack & { active: boolean })[] {
      const tracks = player.getAudioTracks()
      return preferring(tracks, isNamed).map(track => ({
        uid: tracks.indexOf(track) + 1,
        kind: isMainAudio(track) ? 'audio' : 'description',
        language: track.language,
        label: audioLabelOf(track),
        active: track.active,
      }))
    },
    selectAudio(uid: number): void {
      const track = player.getAudioTracks()[uid - 1]
      if (!track || track.active) return
      usesMainAudio = isMainAudio(track)
      player.selectAudioTrack(track)
    },
    textTracks: (): PlayerTrack[] =>
      player
        .getTextTracks()
        .filter(({ forced }) => !forced)
        .map(track => ({
          uid: track.id,
          kind: isCaptions(track) ? 'captions' : 'subtitles',
          language: track.language,
          label: labelOf(track),
        })),
    /** `undefined` shows the forced subtitles for the current audio. */
    selectText(id: number | undefined): void {
      chosenText = id
      showText()
    },
  }
}

export type Streaming = Awaited<ReturnType<typeof attachStreaming>>

// For a programme in HLS the position is a date: its playlist may begin a little earlier than the programme, with a
// whole segment.
function startOf({ startAt, timeOrigin, type }: MediaCoreSource): number | Date | null {
  if (startAt === undefined) return null
  const origin = /mpegurl/i.test(type) ? timeOrigin?.() : undefined
  return origin === undefined ? startAt : new Date(1000 * (origin + startAt))
}

/** Leaves out the details of the library's error, which may include addresses with tokens. */
function mediaErrorOf(error: unknown): MediaCoreError {
  const { code = 0, data = [] } = error as Partial<shaka.util.Error>
  const errorCode = String(code)
  const [name = 'UNKNOWN'] = Object.entries(Code).find(([, known]) => known === code) ?? []
  if (code === Code.BAD_HTTP_STATUS) return { errorCode, errorMessage: `${name} ${data[1]}`, status: data[1] }
  if (code === Code.HTTP_ERROR || code === Code.TIMEOUT) return { errorCode, errorMessage: name, status: 0 }
  if (code !== Code.LICENSE_REQUEST_FAILED) return { errorCode, errorMessage: name }
  // The network's error tells whether the licence was refused or its server is down.
  const { errorMessage, status } = mediaErrorOf(data[0])
  return { errorCode, errorMessage: `${name} ${errorMessage}`, status }
}

/** Tracks without a label are named by their purpose, such as an audio description or a commentary. */
const labelOf = ({ label, accessibilityPurpose, roles }: shaka.extern.AudioTrack | shaka.extern.TextTrack): string =>
  label || accessibilityPurpose || roles.filter(role => role !== 'main').join(' ')

/** Names surround audio as such, as a stream may label it like the stereo track beside it. */
function audioLabelOf(track: shaka.extern.AudioTrack): string {
  const name = labelOf(track)
  return Number(track.channelsCount) > 2 && !/surround/i.test(name) ? `${name} Surround`.trim() : name
}

/** HLS may list captions as subtitles with this role. */
const isCaptions = ({ kind, roles }: shaka.extern.TextTrack): boolean =>
  kind === 'caption' || roles.includes('public.accessibility.describes-music-and-sound')

/** Passes the stream's own subtitles to `subtitles`, which renders them. */
function cueCollector(subtitles: Subtitles, isChosen: () => boolean): shaka.extern.TextDisplayer {
  const change = (next: (cues: readonly Cue[]) => Cue[]) => isChosen() && subtitles.setCues(next(subtitles.getCues()))
  return {
    append: added => change(cues => [...cues, ...added.flatMap(flattenCue)]),
    remove(from, to) {
      change(cues => cues.filter(({ startTime, endTime }) => endTime <= from || startTime >= to))
      return true
    },
    isTextVisible: isChosen,
    configure() {},
    setTextLanguage() {},
    setTextVisibility() {},
    destroy: async () => {},
  }
}
