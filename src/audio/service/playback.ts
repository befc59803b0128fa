// Gets a unit into the engine and keeps it there: a stream that breaks off is tried again where it stood.
import { PROFILE_UPDATE_TIMEOUT_MS } from '../../app/constants'
import { Event } from '../../app/event'
import { isLiveType } from '../../app/items/contentTypes'
import { appStore } from '../../app/stores/appStore'
import { toastStore } from '../../app/stores/toastStore'
import { renewIpAddress } from '../../player/service/addresses/streamToken'
import { mapCmsAbrStrategy, mediaSourceOf } from '../../player/service/engine/mediaSourceOf'
import { getMetadata } from '../../player/service/engine/metadata'
import { reportPlayerError, startViewing } from '../../player/service/engine/playbackReports'
import { onPlayerEvents } from '../../player/service/engine/playerHandle'
import type { MediaError } from '../../player/service/media/mediaTypes'
import { silenceVideos } from '../../player/service/media/oneSound'
import { endPreview } from '../../player/service/previews/onePreview'
import { audioCore } from './audioCore'
import { audioStore } from './audioStore'
import { kindOf } from './kinds'
import { clearTimer, type PlayingUnit, playingUnit, setTimer } from './playingUnit'
import { saveSpokenProgress } from './progress'
import { computeRadioCurrentTime } from './radio'
import { getStreamToken } from './stream'

/** The waits before each new try. */
const RETRY_MS = [500, 2000]
/** A line that delivers nothing for so long counts as broken. */
const STALL_MS = 15_000
/** After so much sound, a new break isn't one more of the same. */
const RECOVERED_MS = 10_000
const REPORTED_FROM_SECONDS = 20
/** A station that has given up is tried on by itself: its server may only be starting anew, and nobody is near. */
const STATION_RETRY_MS = 15_000
const STATION_PATIENCE_MS = 10 * 60_000
/** After a longer pause a station goes on with what is on air now, not with what the engine has kept. */
const SHORT_PAUSE_MS = 10_000

/** Seconds; of a station, since its programme began. */
export function getAudioPosition(): number {
  const unit = playingUnit()
  if (unit?.type !== 'Radio') return unit?.position ?? 0
  const tunedIn = unit.heardAt && Math.floor(unit.heardAt / 1000)
  return computeRadioCurrentTime(audioStore.getState().contentState?.program, tunedIn)
}

export const tellPosition = (): void => void Event.emit('onAudioPlayerTimeUpdate', getAudioPosition())

export const unload = (): void => audioCore().core.load(undefined)

/** A preview isn't left standing as a frozen picture. */
export function takeTheSound(): void {
  if (silenceVideos()) endPreview()
}

const titleOf = ({ type, state }: PlayingUnit) => getMetadata({ contentType: kindOf(type, state).contentType }, state)

/** Whether it stands at what was on air long ago. A station that is only a file with an end has no "now". */
export const isBehind = ({ type, loadedAt = Date.now(), soundedAt = 0 }: PlayingUnit) =>
  type === 'Radio' && !audioCore().core.duration && Date.now() - Math.max(loadedAt, soundedAt) > SHORT_PAUSE_MS

/** At its position, a station at its live edge. It sounds unless it has been paused by then. */
export async function load(unit: PlayingUnit): Promise<void> {
  const attempt = ++unit.attempt
  const isLive = isLiveType(unit.type)
  Object.assign(unit, { phase: 'loading', awaits: undefined, soundsSince: undefined })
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
  if (!paused) takeTheSound()
  const abrStrategy = mapCmsAbrStrategy(appStore.getState().application.settings?.abr_strategy)
  unit.loadedAt = Date.now()
  core.load({ ...mediaSourceOf(stream, title, { audioMode: true }), isLive }, { autoplay: !paused, abrStrategy })
  handle.playbackRate = desiredPlaybackRate
  if (title) unit.endViewing ??= startViewing(viewed(unit), stream, title.content, REPORTED_FROM_SECONDS)
  Event.emit('source_change')
}

/** The engine forgets both at a break. */
const viewed = (unit: PlayingUnit) => ({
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

function onBreak(unit: PlayingUnit, error?: MediaError): void {
  if (unit.phase === 'broken' || unit.timers.retry) return
  if (unit.soundsSince && Date.now() - unit.soundsSince >= RECOVERED_MS) unit.breaks = 0
  clearTimer(unit, 'stall')
  unit.attempt += 1
  unit.phase = 'loading'
  unload()
  // It may be all that the next try needs.
  void renewIpAddress()
  const wait = RETRY_MS[unit.breaks++]
  // Nobody is waiting for it: the next play tries again.
  if (audioStore.getState().paused) unit.phase = 'broken'
  else if (wait !== undefined) setTimer(unit, 'retry', wait, () => void load(unit))
  else giveUp(unit, error)
}

function giveUp(unit: PlayingUnit, error?: MediaError): void {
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
  if (unit.type !== 'Radio' || Date.now() - (unit.soundedAt ?? 0) > STATION_PATIENCE_MS) return
  setTimer(unit, 'retry', STATION_RETRY_MS, () => {
    if (!unit.awaits) return
    audioStore.setState({ paused: false })
    void load(unit)
  })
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
    pause: withUnit(({ phase, timers }) => {
      const hasStopped = core.video.ended || core.video.error
      if (phase === 'running' && handle.paused && !hasStopped && !timers.resume) audioStore.setState({ paused: true })
    }),
    play: withUnit(unit => {
      if (handle.paused) return
      takeTheSound()
      if (!audioStore.getState().paused) return
      audioStore.setState({ paused: false })
      if (isBehind(unit)) void load(unit)
    }),
    autoplayrefused: () => audioStore.setState({ paused: true }),
    timeupdate: withUnit((unit, { currentTime }) => {
      if (unit.phase !== 'running' || unit.timers.seek || unit.seeksWhenLoaded) return
      unit.position = currentTime
      unit.soundedAt = Date.now()
      tellPosition()
      if (Date.now() - unit.savedAt >= PROFILE_UPDATE_TIMEOUT_MS) saveSpokenProgress()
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
