// HLS and DASH: the streaming library at one video element. This module and the library are loaded on first use.
import shaka from 'shaka-player/dist/shaka-player.compiled-es2021'
import { isTV } from '../../../app/device/platform'
import { deviceStore } from '../../../app/stores/deviceStore'
import { isMainAudio } from '../../../host/audioRoles'
import { capabilities } from '../../../host/capabilities'
import { configureFairPlay, drmSettings } from './licences'
import type { AbrStrategy, Cue, MediaCoreError, MediaCoreSource, PlayerTrack } from './mediaTypes'
import { skipMissingSegments } from './missingSegments'
import { flattenCue } from './streamCues'
import type { Subtitles } from './subtitles'

shaka.polyfill.installAll()

export type StreamingOptions = {
  /** Of the sound to begin with, where the stream has it. */
  language?: string
  abrStrategy?: AbrStrategy
  targetBuffer?: number
  buffer?: BufferGoals
}

/** Times are seconds. */
type BufferGoals = {
  /** What is assumed of the line before it was measured, in bits a second. */
  initialBitrate: number
  most: number
  beforePlayback: number
  /** How far behind the broadcast a live picture may fall before it catches up, and how fast it does. */
  live?: { behind: number; fastest: number }
}
type Listeners = {
  onTracks: () => void
  onError: (error: MediaCoreError) => void
  /** Ends what listens to the element. */
  signal?: AbortSignal
}

const RETRIES = { maxAttempts: 3, baseDelay: 400, timeout: 15_000 }

/** How long a picture may stand still while its requests fail: a server that answers has decided, a line may come back. */
const STALL_TIMEOUT_MS = { answered: 4000, silent: 20_000 }

/** What was fetched ahead and not played keeps asking for its playlist, and falls behind the broadcast. */
const AHEAD_LIFE_MS = 10_000

/** How much of the line a stream may take, and what is assumed of the line before it was measured. */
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

const streamingGoals = ({ most, beforePlayback, live }: BufferGoals) => ({
  bufferingGoal: most,
  rebufferingGoal: beforePlayback,
  // It is never slowed down: the library begins behind the broadcast as it is.
  ...(live && {
    liveSync: { enabled: true, targetLatency: live.behind, minPlaybackRate: 1, maxPlaybackRate: live.fastest },
  }),
})

const soundIn = (language: string) => ({ language, role: '', label: '', channelCount: 2, codec: '' })

const { Category, Code, Severity } = shaka.util.Error

/** Statuses that no further try changes: the address has run out, or belongs to another network. */
const REFUSALS = [401, 403, 410]

const preferring = <Item>(items: Item[], fits: (item: Item) => boolean): Item[] =>
  items.some(fits) ? items.filter(fits) : items

/** An ad within a stream often says nothing of its sound, which then stands for one that the whole film has. */
const isNamed = ({ language, label }: Pick<shaka.extern.AudioTrack, 'language' | 'label'>): boolean =>
  language !== 'und' || Boolean(label)

type Criteria = shaka.extern.AdaptationSetCriteria

/** The library's own, which it shows only in a player's configuration. */
function libraryCriteria(): Criteria {
  const sample = new shaka.Player()
  const { adaptationSetCriteriaFactory } = sample.getConfiguration()
  sample.destroy().catch(() => {})
  return adaptationSetCriteriaFactory()
}

export async function attachStreaming(video: HTMLVideoElement, subtitles: Subtitles, listeners: Listeners) {
  const player = new shaka.Player()
  /** The viewer's choice, and what shows: without one, the translation of signs that goes with the sound. */
  let chosenText: number | undefined
  let shownText: number | undefined
  // The library warns of a function that takes nothing.
  const textDisplayFactory = (_player: unknown) => cueCollector(subtitles, () => shownText !== undefined)

  let hearsForAll = true
  /** The library would take a description for the sound that it describes, where only one of them has a name or a role. */
  function adaptationSetCriteriaFactory(): Criteria {
    const criteria = libraryCriteria()
    const create = criteria.create.bind(criteria)
    criteria.create = variants => {
      const named = preferring(variants, ({ audio }) => !audio || isNamed(audio))
      const wanted = named.filter(({ audio }) => !audio || isMainAudio(audio) === hearsForAll)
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
  const { largestPicture, hasOneSpeed, decoder } = capabilities()
  if (largestPicture) player.setMaxHardwareResolution(...largestPicture)
  // The library would leave listeners there when it is destroyed, and the engine keeps an element with those for ever.
  Object.defineProperty(video, 'remote', { value: undefined, configurable: true })
  // An open source is faster to begin with. Where one element has the decoder, it may take that from another.
  const opensAhead = !decoder.servesSound
  await player.attach(video, opensAhead)

  /** Since when requests fail for a picture that stands still. */
  let failingSince = 0
  const { signal } = listeners
  const onPlaying = () => {
    failingSince = 0
  }
  video.addEventListener('playing', onPlaying, { signal })

  function standsStill(): boolean {
    if (video.paused) return video.readyState < video.HAVE_CURRENT_DATA
    return video.readyState <= video.HAVE_CURRENT_DATA || player.isBuffering()
  }

  /** A gap rules out one quality after the other, and the library gives up a playlist that didn't come: it chooses anew. */
  function tryAgain({ data }: shaka.util.Error, seconds: number): boolean {
    if (!player.retryStreaming(seconds)) return false
    const isPlaylist = data.includes(shaka.net.NetworkingEngine.RequestType.MANIFEST)
    const quality = isPlaylist && player.getVariantTracks().find(({ active }) => active)
    player.configure('abr.enabled', false)
    if (quality) player.selectVariantTrack(quality, true, Number.POSITIVE_INFINITY)
    player.configure('abr.enabled', true)
    return true
  }

  const isMissingPiece = skipMissingSegments(player, video, standsStill, error => tryAgain(error, 0))

  player.addEventListener('error', event => {
    const error = (event as CustomEvent<shaka.util.Error>).detail
    const isAnswered = error.code === Code.BAD_HTTP_STATUS
    const isRefused = isAnswered && REFUSALS.includes(error.data[1])
    // Without a network nothing is given up: the picture goes on when that is back. Whoever answers is there, though.
    const hasLine = isAnswered || deviceStore.getState().isConnectedToNetwork
    failingSince = standsStill() && hasLine ? failingSince || Date.now() : 0
    const failedFor = failingSince && Date.now() - failingSince
    if (error.severity === Severity.RECOVERABLE) {
      // The library asks for a live playlist again and again, also one that is refused for good.
      if (failingSince && (isRefused || failedFor > STALL_TIMEOUT_MS.silent)) listeners.onError(mediaErrorOf(error))
      return
    }
    event.preventDefault()
    const isNetwork = error.category === Category.NETWORK
    if (isNetwork && video.paused && !failingSince) {
      video.addEventListener('play', () => tryAgain(error, 0), { once: true, signal })
      return
    }
    const isMissing = isAnswered && isMissingPiece(error)
    // What comes behind the missing piece of a broadcast has yet to be its present.
    const isDecided = isAnswered && !(isMissing && player.isLive())
    // What is buffered plays on meanwhile.
    const mayHope =
      (isMissing || !isRefused) && failedFor < (isDecided ? STALL_TIMEOUT_MS.answered : STALL_TIMEOUT_MS.silent)
    // That of a broadcast may only be late.
    if (isMissing && mayHope && !player.isLive()) return
    const isRetried = isNetwork && mayHope && tryAgain(error, failingSince ? 1 : 3)
    if (!isRetried) listeners.onError(mediaErrorOf(error))
  })

  function showText(): void {
    const spoken = player
      .getAudioTracks()
      .find(({ active }) => active)
      ?.language.split('-')[0]
    const track = player
      .getTextTracks()
      .find(({ id, forced, language }) =>
        chosenText === undefined ? forced && language.split('-')[0] === spoken : id === chosenText,
      )
    if (track?.id === shownText) return
    shownText = track?.id
    subtitles.setCues([])
    player.selectTextTrack(track ?? null)
  }
  for (const name of ['trackschanged', 'variantchanged']) {
    player.addEventListener(name, () => {
      if (chosenText === undefined) showText()
      listeners.onTracks()
    })
  }

  function configure(source: MediaCoreSource, options: StreamingOptions): void {
    const { language = '', abrStrategy = 'bandwidth', targetBuffer, buffer } = options
    // With a reset of everything, what still plays would fetch its sound in another language.
    player.configure({ abr: undefined, drm: undefined, manifest: undefined, streaming: undefined })
    player.configure({
      preferredAudio: [soundIn(language), soundIn('')],
      abr: {
        ...(buffer
          ? { defaultBandwidthEstimate: buffer.initialBitrate, useNetworkInformation: false }
          : ABR[abrStrategy]),
        // A television's decoder grows no stronger: the quality that it can't keep up with stays away for a while.
        ...(isTV() && { advanced: { droppedFramesBanDuration: 300 } }),
      },
      drm: { ...drmSettings(source.contentProtection), retryParameters: RETRIES },
      manifest: { retryParameters: RETRIES },
      streaming: {
        retryParameters: RETRIES,
        ...(targetBuffer && { bufferingGoal: targetBuffer }),
        ...(buffer && streamingGoals(buffer)),
        ...(source.lowLatency && LOW_LATENCY),
        ...(hasOneSpeed && { liveSync: { enabled: false } }),
      },
    })
  }

  let ahead: { url: string; loading: Promise<shaka.media.PreloadManager | null> } | undefined
  let aging: ReturnType<typeof setTimeout> | undefined
  /** Until that is done, the library can't be configured for what comes next, and would break off its load. */
  let unloading: Promise<void> | undefined
  function dropAhead(): void {
    clearTimeout(aging)
    ahead?.loading.then(preloaded => preloaded?.destroy()).catch(() => {})
    ahead = undefined
  }

  return {
    /** Fails with a `MediaCoreError`. A load that a newer one overtakes just ends. */
    async load(source: MediaCoreSource, options: StreamingOptions, isWanted: () => boolean): Promise<void> {
      failingSince = 0
      chosenText = undefined
      shownText = undefined
      const preloading = ahead?.url === source.url ? ahead.loading : undefined
      if (preloading) ahead = undefined
      else dropAhead()
      const preloaded = await preloading
      await unloading
      if (!isWanted()) return void preloaded?.destroy()
      configure(source, options)
      try {
        if (!player.getMediaElement()) await player.attach(video)
        if (!isWanted()) return void preloaded?.destroy()
        await player.load(preloaded ?? source.url, startOf(source), source.type)
      } catch (error) {
        if ((error as shaka.util.Error).code !== Code.LOAD_INTERRUPTED) throw mediaErrorOf(error)
      }
    },
    /** Fetches the beginning of what may be played next. */
    preload(source: MediaCoreSource): void {
      dropAhead()
      const config = player.getConfiguration()
      config.drm.servers = {}
      Object.assign(config.drm, drmSettings(source.contentProtection))
      ahead = {
        url: source.url,
        loading: player.preload(source.url, startOf(source), source.type, config).catch(() => null),
      }
      aging = setTimeout(dropAhead, AHEAD_LIFE_MS)
    },
    unload(): void {
      unloading = player.unload(opensAhead).catch(() => {})
    },
    /** Leaves the element to a plain file, until the next load. */
    release(): Promise<void> {
      unloading = player.detach().catch(() => {})
      return unloading
    },
    destroy(): Promise<void> {
      dropAhead()
      return player.destroy()
    },

    /** The unix time of the picture, where the stream carries dates. */
    playheadDate(): number | undefined {
      const isLoaded = player.getLoadMode() > shaka.Player.LoadMode.NOT_LOADED && video.readyState > 0
      const date = isLoaded && player.getPresentationStartTimeAsDate() && player.getPlayheadTimeAsDate()
      return date ? date.getTime() / 1000 : undefined
    },
    isLive: (): boolean => player.isLive(),
    /** A broadcast that can be played from its beginning: it has a length, but grows. */
    isInProgress: (): boolean => player.isInProgress(),
    /** Who has paused or gone back stays behind the broadcast. */
    leaveLiveEdge(): void {
      if (player.isLive()) player.configure('streaming.liveSync.enabled', false)
    },
    seekRange: () => player.seekRange(),
    /** Of the picture that plays, for developers. */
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
        label: soundNameOf(track),
        active: track.active,
      }))
    },
    selectAudio(uid: number): void {
      const track = player.getAudioTracks()[uid - 1]
      if (!track || track.active) return
      hearsForAll = isMainAudio(track)
      player.selectAudioTrack(track)
    },
    textTracks: (): PlayerTrack[] =>
      player
        .getTextTracks()
        .filter(({ forced }) => !forced)
        .map(track => ({
          uid: track.id,
          kind: describesSounds(track) ? 'captions' : 'subtitles',
          language: track.language,
          label: nameOf(track),
        })),
    /** One that the stream hasn't switches its text off. */
    selectText(id: number | undefined): void {
      chosenText = id
      showText()
    },
  }
}

export type Streaming = Awaited<ReturnType<typeof attachStreaming>>

// The playlist of a past programme begins at a segment's edge, a little before the programme.
function startOf({ startAt, timeOrigin, type }: MediaCoreSource): number | Date | null {
  if (startAt === undefined) return null
  const origin = /mpegurl/i.test(type) ? timeOrigin?.() : undefined
  return origin === undefined ? startAt : new Date(1000 * (origin + startAt))
}

/** Only the error's name, and what a server has answered: other details hold addresses, and those hold tokens. */
function mediaErrorOf(error: unknown): MediaCoreError {
  const { code = 0, data } = error as Partial<shaka.util.Error>
  const [name = 'UNKNOWN'] = Object.entries(Code).find(([, known]) => known === code) ?? []
  return { errorCode: String(code), errorMessage: code === Code.BAD_HTTP_STATUS ? `${name} ${data?.[1]}` : name }
}

/** Many a track has no name, and says only what it is for: a description for who can't see, or a commentary. */
const nameOf = ({ label, accessibilityPurpose, roles }: shaka.extern.AudioTrack | shaka.extern.TextTrack): string =>
  label || accessibilityPurpose || roles.filter(role => role !== 'main').join(' ')

/** Streams name their surround sound like the stereo beside it. */
function soundNameOf(track: shaka.extern.AudioTrack): string {
  const name = nameOf(track)
  return Number(track.channelsCount) > 2 && !/surround/i.test(name) ? `${name} Surround`.trim() : name
}

/** HLS calls them subtitles, and says only by their role what they tell. */
const describesSounds = ({ kind, roles }: shaka.extern.TextTrack): boolean =>
  kind === 'caption' || roles.includes('public.accessibility.describes-music-and-sound')

/** Hands the stream's own subtitles to the layer that draws all of them. */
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
