// Loads the playing unit into the audio engine, and retries failed streams.
import { awakeTimeMs, elapsedTimeMs } from '../../base/app/clocks/deviceClock'
import { serviceTimeMs } from '../../base/app/clocks/serviceClock'
import { PROFILE_UPDATE_TIMEOUT_MS } from '../../base/app/constants'
import { Event } from '../../base/app/event'
import { isLiveType } from '../../base/app/items/contentTypes'
import { appStore } from '../../base/app/stores/appStore'
import { toastStore } from '../../base/app/stores/toastStore'
import { meaningOfStatus } from '../../base/host/responseMeaning'
import { refreshStreamAddresses } from '../content/catalogue/catalogueItems'
import { invalidateCopy } from '../downloads/invalidCopies'
import { refreshIpAddress } from '../player/addresses/streamToken'
import { mapCmsAbrStrategy, mediaCoreSourceOf } from '../player/engine/mediaCoreSource'
import { getMetadata } from '../player/engine/metadata'
import { reportPlayerError, reportWatchTime } from '../player/engine/playbackReports'
import { onPlayerEvents, type PlayerHandle } from '../player/engine/playerHandle'
import { pauseAudibleVideos } from '../player/media/audioFocus'
import type { MediaCoreError, MediaCoreSource } from '../player/media/mediaTypes'
import { hasRecovered, mayAutoResume, retryDelay } from '../player/playbackRetry'
import { endPreview } from '../player/previews/exclusivePreview'
import { fetchSourceStatus } from '../player/titles/titleStream'
import { audioCore } from './audioCore'
import { audioStore } from './audioStore'
import { clearTimer, type PlayingUnit, playingUnit, setTimer } from './playingUnit'
import { saveSpokenProgress } from './progress'
import { computeRadioCurrentTime } from './radio'
import { getStreamToken } from './stream'
import { getAudioTypeConfig } from './typeConfig'

/** If so many retries in a row have failed, the listener sees an error. */
const MAX_SILENT_RETRIES = 2
/** Buffering for longer than this counts as a stream failure. */
const STALL_TIMEOUT_MS = 15_000
const MIN_REPORTED_SECONDS = 20
/** After a longer pause, live radio resumes at the live edge, not with the audio that the engine has buffered. */
const MAX_BUFFERED_PAUSE_MS = 10_000

/** In seconds. For a station, the time since the programme began or the listener tuned in. */
export function getAudioPosition(): number {
  const unit = playingUnit()
  if (unit?.type !== 'Radio') return unit?.position ?? 0
  const tunedInAt = unit.firstPlayedAt && Math.floor(unit.firstPlayedAt / 1000)
  return computeRadioCurrentTime(audioStore.getState().contentState?.program, tunedInAt)
}

export const emitPosition = (): void => void Event.emit('onAudioPlayerTimeUpdate', getAudioPosition())

export const unloadAudio = (): void => audioCore().core.load(undefined)

/** Pauses audible videos, and ends a preview that would show a frozen frame. */
export function claimAudioFocus(): void {
  if (pauseAudibleVideos()) endPreview()
}

const metadataOf = ({ type, state }: PlayingUnit) =>
  getMetadata({ contentType: getAudioTypeConfig(type, state).contentType }, state)

/** Whether a paused station would resume with outdated audio. */
export const isBehindLive = ({ type, loadStartedAt = elapsedTimeMs(), lastPlayedAt }: PlayingUnit) =>
  type === 'Radio' &&
  !audioCore().core.duration &&
  elapsedTimeMs() - Math.max(loadStartedAt, lastPlayedAt) > MAX_BUFFERED_PAUSE_MS

/** Also true for a failed stream that may resume automatically, even while `paused` is true. */
export const shouldPlay = ({ pendingAutoResume }: PlayingUnit): boolean =>
  !audioStore.getState().paused || pendingAutoResume === 'stream'

export async function load(unit: PlayingUnit): Promise<void> {
  const attempt = ++unit.attempt
  const isLive = isLiveType(unit.type)
  Object.assign(unit, {
    phase: 'loading',
    playsSince: undefined,
    loadStartedAt: elapsedTimeMs(),
  } satisfies Partial<PlayingUnit>)
  clearTimer(unit, 'retry')
  watchForStall(unit)
  unloadAudio()
  const resolved = await getStreamToken(unit.type, unit.state).catch(() => undefined)
  if (playingUnit() !== unit || unit.attempt !== attempt) return
  if (!resolved) return giveUp(unit)

  const { core, handle } = audioCore()
  const { desiredPlaybackRate } = audioStore.getState()
  const autoplay = shouldPlay(unit)
  const stream = { ...resolved, progress: (!isLive && unit.position) || undefined }
  const metadata = metadataOf(unit)
  unit.hasPendingSeek = false
  if (autoplay) claimAudioFocus()
  const abrStrategy = mapCmsAbrStrategy(appStore.getState().application.settings?.abr_strategy)
  core.load({ ...mediaCoreSourceOf(stream, metadata, { audioMode: true }), isLive }, { autoplay, abrStrategy })
  handle.playbackRate = desiredPlaybackRate
  if (metadata)
    unit.endWatchTimeReport ??= reportWatchTime(
      watchTimeSource(unit, handle),
      stream,
      metadata.content,
      MIN_REPORTED_SECONDS,
    )
  Event.emit('source_change')
}

/** Reads the position from the unit, as the engine loses it when a stream fails. */
const watchTimeSource = (unit: PlayingUnit, { addEventListener, removeEventListener }: PlayerHandle) => ({
  addEventListener,
  removeEventListener,
  get currentTime() {
    return unit.position
  },
  get duration() {
    return unit.duration
  },
})

export function watchForStall(unit: PlayingUnit): void {
  setTimer(unit, 'stall', STALL_TIMEOUT_MS, () => shouldPlay(unit) && onStreamFailure(unit))
}

function onStreamFailure(unit: PlayingUnit, error?: MediaCoreError): void {
  if (unit.phase === 'unloaded' || unit.timers.retry) return
  if (hasRecovered(unit.playsSince)) unit.failures = 0
  clearTimer(unit, 'stall')
  unit.attempt += 1
  unit.phase = 'loading'
  const { source } = audioCore().core
  if (source && error) void invalidateCopy(source.url, error.errorMessage).catch(() => {})
  unloadAudio()
  // The IP address for which streams are signed may have changed.
  void refreshIpAddress()
  if (source) void refreshAddressIfGone(unit, source).catch(() => {})
  // A unit that shouldn't play isn't retried: the next press on play loads it again.
  if (!shouldPlay(unit)) unit.phase = 'unloaded'
  else if (unit.failures >= MAX_SILENT_RETRIES) giveUp(unit, error)
  else {
    scheduleRetry(unit, () => void load(unit))
    unit.failures += 1
  }
}

async function refreshAddressIfGone({ type, state }: PlayingUnit, source: MediaCoreSource): Promise<void> {
  const { item, subItem } = state
  if (item && subItem && meaningOfStatus(await fetchSourceStatus(source)) === 'gone')
    await refreshStreamAddresses(getAudioTypeConfig(type, state).contentType, item, subItem)
}

/** Counts the delay from the last load. */
function scheduleRetry(unit: PlayingUnit, retry: () => void): void {
  const delay = retryDelay('audio', unit.failures)
  const elapsed = elapsedTimeMs() - (unit.loadStartedAt ?? 0)
  setTimer(unit, 'retry', Math.max(0, delay - elapsed), retry)
}

function giveUp(unit: PlayingUnit, error?: MediaCoreError): void {
  for (const name of ['stall', 'resume'] as const) clearTimer(unit, name)
  unit.phase = 'unloaded'
  if (!audioStore.getState().paused) unit.pendingAutoResume = 'stream'
  audioStore.setState({ paused: true })
  if (unit.failures !== Infinity) {
    const content = metadataOf(unit)?.content
    if (content && error) reportPlayerError(content, error)
    toastStore.getState().showToast('audio_playback_failed', 'error')
  }
  // If an automatic retry fails later, the error isn't shown again.
  unit.failures = Infinity
  if (mayAutoResumeUnit(unit)) scheduleRetry(unit, () => autoResumeUnit(unit))
}

/** Whether playback may still resume automatically after its interruption. */
export const mayAutoResumeUnit = ({ pendingAutoResume, lastPlayedAt }: PlayingUnit): boolean =>
  pendingAutoResume !== undefined && mayAutoResume(lastPlayedAt)

/** Loads a failed stream again without a press. */
export function autoResumeUnit(unit: PlayingUnit): void {
  if (unit.pendingAutoResume === 'stream' && mayAutoResumeUnit(unit)) void load(unit)
}

export function listenToEngine(onEnded: (unit: PlayingUnit) => void): () => void {
  const { core, handle } = audioCore()
  const withUnit =
    <Data>(listener: (unit: PlayingUnit, data: Data) => unknown) =>
    (data: Data): void => {
      const unit = playingUnit()
      if (unit) listener(unit, data)
    }
  const emitTrackChange = () => void Event.emit('track_change')
  function applyPendingSeek(unit: PlayingUnit): void {
    if (unit.hasPendingSeek) handle.seek(unit.position)
    unit.hasPendingSeek = false
  }
  return onPlayerEvents(handle, {
    playing: withUnit(unit => {
      applyPendingSeek(unit)
      clearTimer(unit, 'stall')
      unit.phase = 'playing'
      if (unit.pendingAutoResume === 'stream') {
        unit.pendingAutoResume = undefined
        audioStore.setState({ paused: false })
      }
      unit.firstPlayedAt ??= serviceTimeMs()
      unit.playsSince ??= elapsedTimeMs()
      handle.setTrackStyle()
    }),
    waiting: withUnit(watchForStall),
    // The system may also pause the audio, such as for a call.
    pause: withUnit(unit => {
      const hasStopped = core.video.ended || core.video.error
      if (unit.phase !== 'playing' || !handle.paused || hasStopped || unit.timers.resume) return
      if (!audioStore.getState().paused) unit.pendingAutoResume = 'system'
      audioStore.setState({ paused: true })
    }),
    play: withUnit(unit => {
      // The engine also sends this event for a stream that is being retried, before anything is audible.
      if (handle.paused || unit.pendingAutoResume === 'stream') return
      if (unit.pendingAutoResume === 'system' && !mayAutoResumeUnit(unit)) return handle.pause()
      unit.pendingAutoResume = undefined
      claimAudioFocus()
      if (!audioStore.getState().paused) return
      audioStore.setState({ paused: false })
      if (isBehindLive(unit)) void load(unit)
    }),
    autoplayrefused: withUnit(unit => {
      unit.pendingAutoResume = undefined
      audioStore.setState({ paused: true })
    }),
    timeupdate: withUnit((unit, { currentTime }) => {
      if (unit.phase !== 'playing' || unit.timers.seek || unit.hasPendingSeek) return
      unit.position = currentTime
      unit.lastPlayedAt = elapsedTimeMs()
      emitPosition()
      if (awakeTimeMs() - unit.savedAt >= PROFILE_UPDATE_TIMEOUT_MS) saveSpokenProgress()
    }),
    durationchange: withUnit((unit, { duration }) => {
      if (unit.type === 'Radio') return
      unit.duration = duration
      audioStore.setState({ duration })
    }),
    ended: withUnit(unit => (unit.type === 'Radio' ? onStreamFailure(unit) : onEnded(unit))),
    error: withUnit((unit, { error }) => onStreamFailure(unit, error)),
    ratechange() {
      const { desiredPlaybackRate } = audioStore.getState()
      // A rate of 0 is left as it is: the streaming library sets it while it waits for data.
      if (handle.playbackRate && handle.playbackRate !== desiredPlaybackRate) handle.playbackRate = desiredPlaybackRate
    },
    loadeddata: withUnit(unit => {
      applyPendingSeek(unit)
      emitTrackChange()
    }),
    texttracklist: emitTrackChange,
    mediatracklist: emitTrackChange,
  })
}
