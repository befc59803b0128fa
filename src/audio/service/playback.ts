// Gets a unit into the engine and keeps it there: a stream that breaks off is tried again where it stood.
import { PROFILE_UPDATE_TIMEOUT_MS } from '../../app/constants'
import { Event } from '../../app/event'
import { isLiveType } from '../../app/items/contentTypes'
import { appStore } from '../../app/stores/appStore'
import { toastStore } from '../../app/stores/toastStore'
import { refreshStreamAddresses } from '../../content/catalogue/catalogueItems'
import { invalidateCopy } from '../../downloads/service/invalidCopies'
import { refreshIpAddress } from '../../player/service/addresses/streamToken'
import { mapCmsAbrStrategy, mediaCoreSourceOf } from '../../player/service/engine/mediaCoreSource'
import { getMetadata } from '../../player/service/engine/metadata'
import { reportPlayerError, reportWatchTime } from '../../player/service/engine/playbackReports'
import { onPlayerEvents, type PlayerHandle } from '../../player/service/engine/playerHandle'
import { pauseAudibleVideos } from '../../player/service/media/audioFocus'
import type { MediaCoreError } from '../../player/service/media/mediaTypes'
import { hasRecovered, mayAutoResume, retryDelay } from '../../player/service/playbackRetry'
import { endPreview } from '../../player/service/previews/exclusivePreview'
import { audioCore } from './audioCore'
import { audioStore } from './audioStore'
import { kindOf } from './kinds'
import { clearTimer, type PlayingUnit, playingUnit, setTimer } from './playingUnit'
import { saveSpokenProgress } from './progress'
import { computeRadioCurrentTime } from './radio'
import { getStreamToken } from './stream'

/** So often it is tried again before the listener is told. */
const QUIET_TRIES = 2
/** A line that delivers nothing for so long counts as broken. */
const STALL_MS = 15_000
const REPORTED_FROM_SECONDS = 20
/** After a longer pause a station goes on with what is on air now, not with what the engine has kept. */
const SHORT_PAUSE_MS = 10_000

/** Seconds; of a station, since its programme began. */
export function getAudioPosition(): number {
  const unit = playingUnit()
  if (unit?.type !== 'Radio') return unit?.position ?? 0
  const tunedIn = unit.heardAt && Math.floor(unit.heardAt / 1000)
  return computeRadioCurrentTime(audioStore.getState().contentState?.program, tunedIn)
}

export const emitPosition = (): void => void Event.emit('onAudioPlayerTimeUpdate', getAudioPosition())

export const unload = (): void => audioCore().core.load(undefined)

/** A preview isn't left standing as a frozen picture. */
export function claimAudioFocus(): void {
  if (pauseAudibleVideos()) endPreview()
}

const titleOf = ({ type, state }: PlayingUnit) => getMetadata({ contentType: kindOf(type, state).contentType }, state)

/** Whether it stands at what was on air long ago. A station that is only a file with an end has no "now". */
export const isBehindLive = ({ type, loadedAt = Date.now(), soundedAt }: PlayingUnit) =>
  type === 'Radio' && !audioCore().core.duration && Date.now() - Math.max(loadedAt, soundedAt) > SHORT_PAUSE_MS

/** At its position, a station at its live edge. It sounds unless it has been paused by then. */
export async function load(unit: PlayingUnit): Promise<void> {
  const attempt = ++unit.attempt
  const isLive = isLiveType(unit.type)
  Object.assign(unit, { phase: 'loading', awaits: undefined, soundsSince: undefined, loadedAt: Date.now() })
  clearTimer(unit, 'retry')
  watchForStall(unit)
  unload()
  const resolved = await getStreamToken(unit.type, unit.state).catch(() => undefined)
  if (playingUnit() !== unit || unit.attempt !== attempt) return
  if (!resolved) return giveUp(unit)

  const { core, handle } = audioCore()
  const { paused, desiredPlaybackRate } = audioStore.getState()
  const stream = { ...resolved, progress: (!isLive && unit.position) || undefined }
  const title = titleOf(unit)
  unit.seeksWhenLoaded = false
  if (!paused) claimAudioFocus()
  const abrStrategy = mapCmsAbrStrategy(appStore.getState().application.settings?.abr_strategy)
  core.load({ ...mediaCoreSourceOf(stream, title, { audioMode: true }), isLive }, { autoplay: !paused, abrStrategy })
  handle.playbackRate = desiredPlaybackRate
  if (title) unit.endViewing ??= reportWatchTime(viewed(unit, handle), stream, title.content, REPORTED_FROM_SECONDS)
  Event.emit('source_change')
}

/** The engine forgets at a break where it was. */
const viewed = (unit: PlayingUnit, { addEventListener, removeEventListener }: PlayerHandle) => ({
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
  setTimer(unit, 'stall', STALL_MS, () => audioStore.getState().paused || onBreak(unit))
}

function onBreak(unit: PlayingUnit, error?: MediaCoreError): void {
  if (unit.phase === 'broken' || unit.timers.retry) return
  if (hasRecovered(unit.soundsSince)) unit.breaks = 0
  clearTimer(unit, 'stall')
  unit.attempt += 1
  unit.phase = 'loading'
  const { source } = audioCore().core
  if (source && error) void invalidateCopy(source.url, error.errorMessage).catch(() => {})
  unload()
  // One of these may be all that the next try needs.
  void refreshIpAddress()
  const { item, subItem } = unit.state
  if (item && subItem)
    void refreshStreamAddresses(kindOf(unit.type, unit.state).contentType, item, subItem).catch(() => {})
  // Nobody is waiting for it: the next play tries again.
  if (audioStore.getState().paused) unit.phase = 'broken'
  else if (unit.breaks >= QUIET_TRIES) giveUp(unit, error)
  else {
    tryLater(unit, () => void load(unit))
    unit.breaks += 1
  }
}

/** Since the last try. One that was silent for long has waited already. */
function tryLater(unit: PlayingUnit, tryAgain: () => void): void {
  const wait = retryDelay('sound', unit.breaks)
  const waited = Math.abs(Date.now() - (unit.loadedAt ?? 0))
  setTimer(unit, 'retry', Math.max(0, wait - waited), tryAgain)
}

function giveUp(unit: PlayingUnit, error?: MediaCoreError): void {
  for (const name of ['stall', 'resume'] as const) clearTimer(unit, name)
  unit.phase = 'broken'
  if (!audioStore.getState().paused) unit.awaits = 'stream'
  audioStore.setState({ paused: true })
  if (unit.breaks !== Infinity) {
    const content = titleOf(unit)?.content
    if (content && error) reportPlayerError(content, error)
    toastStore.getState().showToast('audio_playback_failed', 'error')
  }
  // What fails once more without a press has been said already.
  unit.breaks = Infinity
  if (mayAutoResumeUnit(unit)) tryLater(unit, () => autoResumeUnit(unit))
}

/** Whether it still goes on by itself, once what it waits for is there. */
export const mayAutoResumeUnit = ({ awaits, soundedAt }: PlayingUnit): boolean =>
  awaits !== undefined && mayAutoResume(soundedAt)

/** Without a press, and without another word to the listener if it fails again. */
export function autoResumeUnit(unit: PlayingUnit): void {
  if (unit.awaits !== 'stream' || !mayAutoResumeUnit(unit)) return
  audioStore.setState({ paused: false })
  void load(unit)
}

/** Until the returned function is called. */
export function followEngine(onEnded: (unit: PlayingUnit) => void): () => void {
  const { core, handle } = audioCore()
  const withUnit =
    <News>(hear: (unit: PlayingUnit, news: News) => unknown) =>
    (news: News): void => {
      const unit = playingUnit()
      if (unit) hear(unit, news)
    }
  const tellTracks = () => void Event.emit('track_change')
  function catchUp(unit: PlayingUnit): void {
    if (unit.seeksWhenLoaded) handle.seek(unit.position)
    unit.seeksWhenLoaded = false
  }
  return onPlayerEvents(handle, {
    playing: withUnit(unit => {
      catchUp(unit)
      clearTimer(unit, 'stall')
      unit.phase = 'running'
      unit.heardAt ??= Date.now()
      unit.soundsSince ??= Date.now()
      handle.setTrackStyle()
    }),
    waiting: withUnit(watchForStall),
    // The system pauses and plays too: for a call, or when the headphones are pulled out.
    pause: withUnit(unit => {
      const hasStopped = core.video.ended || core.video.error
      if (unit.phase !== 'running' || !handle.paused || hasStopped || unit.timers.resume) return
      if (!audioStore.getState().paused) unit.awaits = 'system'
      audioStore.setState({ paused: true })
    }),
    play: withUnit(unit => {
      if (handle.paused) return
      if (unit.awaits === 'system' && !mayAutoResumeUnit(unit)) return handle.pause()
      claimAudioFocus()
      if (!audioStore.getState().paused) return
      audioStore.setState({ paused: false })
      if (isBehindLive(unit)) void load(unit)
    }),
    autoplayrefused: () => audioStore.setState({ paused: true }),
    timeupdate: withUnit((unit, { currentTime }) => {
      if (unit.phase !== 'running' || unit.timers.seek || unit.seeksWhenLoaded) return
      unit.position = currentTime
      unit.soundedAt = Date.now()
      emitPosition()
      if (performance.now() - unit.savedAt >= PROFILE_UPDATE_TIMEOUT_MS) saveSpokenProgress()
    }),
    durationchange: withUnit((unit, { duration }) => {
      if (unit.type === 'Radio') return
      unit.duration = duration
      audioStore.setState({ duration })
    }),
    ended: withUnit(unit => (unit.type === 'Radio' ? onBreak(unit) : onEnded(unit))),
    error: withUnit((unit, { error }) => onBreak(unit, error)),
    ratechange() {
      const { desiredPlaybackRate } = audioStore.getState()
      // The streaming library stands at 0 while it waits for data.
      if (handle.playbackRate && handle.playbackRate !== desiredPlaybackRate) handle.playbackRate = desiredPlaybackRate
    },
    loadeddata: withUnit(unit => {
      catchUp(unit)
      tellTracks()
    }),
    texttracklist: tellTracks,
    mediatracklist: tellTracks,
  })
}
