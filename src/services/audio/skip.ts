// Skips to another unit, album or station.
import { ALBUM_NEXT_PREV_DWELL_MS } from '../../base/app/constants'
import { deviceStore, onConnected } from '../../base/app/stores/deviceStore'
import { reloadEpgRadio } from '../content/guide/epgBundles'
import type { PlaybackQueueEntry } from '../content/playback/PlaybackQueue'
import { adjacentAlbum, adjacentQueueEntry, adjacentStation, type SkipDirection } from './adjacentAudio'
import { audioCore } from './audioCore'
import { audioStore } from './audioStore'
import { mayAutoResumeUnit } from './playback'
import { type PlayingUnit, playingUnit } from './playingUnit'
import { saveProgress, scheduleEndedUnitSave } from './progress'
import { orderQueue, setRepeat, stateForEntry, withQueue } from './queue'
import { passPaymentGates, startUnit } from './start'
import { createPauseCheck, pauseAudio, resume } from './transport'
import { unitTypeOf } from './typeConfig'
import type { AudioContentState } from './types'

/** How long ago a song must have been started for a skip to save its progress. */
function minDwell(): number {
  const { type, contentState } = audioStore.getState()
  return type && unitTypeOf(type, contentState) === 'Albums' ? ALBUM_NEXT_PREV_DWELL_MS : 0
}

/** As `minDwellMs`, prevents a second save after `scheduleEndedUnitSave`. */
const ALREADY_SAVED = Number.POSITIVE_INFINITY

function playEntry(entry: PlaybackQueueEntry, minDwellMs: number, paused = false): boolean {
  const { type, contentState } = audioStore.getState()
  if (!type || !contentState) return false
  const next = stateForEntry(type, contentState, entry)
  if (!passPaymentGates(next, () => onSelectedItem(entry.id))) return false
  saveProgress(minDwellMs)
  next.queue?.jumpTo(entry.id)
  void startUnit(type, next, paused)
  return true
}

function playCollection(found: AudioContentState | undefined, minDwellMs: number, paused = false): boolean {
  const { type, isShuffled } = audioStore.getState()
  if (!type || !found) return false
  saveProgress(minDwellMs)
  const next = withQueue(type, found)
  if (isShuffled) orderQueue(type, next, true)
  void startUnit(type, next, paused)
  // The station starts without waiting for its programmes.
  if (type === 'Radio' && !next.programList?.length) void reloadEpgRadio()
  return true
}

let latestAlbumSkip: Promise<boolean>

/** If several skips wait for album details, the latest one counts. */
function skipAlbum(step: SkipDirection, minDwellMs: number, paused: boolean): Promise<boolean> {
  const unitBefore = playingUnit()
  const mustStayPaused = createPauseCheck(paused)
  const thisSkip: Promise<boolean> = adjacentAlbum(step).then(found => {
    if (thisSkip !== latestAlbumSkip) return latestAlbumSkip
    return playingUnit() === unitBefore && playCollection(found, minDwellMs, mustStayPaused())
  })
  latestAlbumSkip = thisSkip
  return thisSkip
}

async function skipUnit(step: SkipDirection, staysPaused = false, minDwellMs = minDwell()): Promise<boolean> {
  const { type, contentState, onRepeat } = audioStore.getState()
  if (!contentState) return false
  if (onRepeat === 'one') setRepeat('off')
  if (type === 'Radio') return playCollection(adjacentStation(contentState, step), 0, staysPaused)
  const entry = adjacentQueueEntry(step)
  if (entry === 'another album') return skipAlbum(step, minDwellMs, staysPaused)
  return entry !== undefined && playEntry(entry, minDwellMs, staysPaused)
}

/** These functions return whether another unit was started. */
export const onNextAudio = () => skipUnit(1)
export const onPreviousAudio = () => skipUnit(-1)
export const onSwipeStep = (step: SkipDirection, staysPaused: boolean) => skipUnit(step, staysPaused)

function playableEntry(entryId: string): PlaybackQueueEntry | undefined {
  const { type, contentState } = audioStore.getState()
  return type === 'Radio' ? undefined : contentState?.queue?.peekById(entryId)
}

export function onSelectedItem(entryId: string): void {
  const entry = playableEntry(entryId)
  if (entry) playEntry(entry, 0)
}

/** Returns false if the entry can't be played. */
export function onSwipeCommit(entryId: string, staysPaused = false): boolean {
  const entry = playableEntry(entryId)
  if (!entry) return false
  return entry === audioStore.getState().contentState?.queue?.current() || playEntry(entry, minDwell(), staysPaused)
}

export async function onUnitEnded(unit: PlayingUnit): Promise<void> {
  unit.position = unit.duration
  scheduleEndedUnitSave()
  const { onRepeat, paused } = audioStore.getState()
  // Whether the repeated queue has a single playable unit.
  const isOnlyPlayable = onRepeat === 'on' && !adjacentQueueEntry(1) && unit.state.queue?.firstPlayable()
  if ((onRepeat === 'one' || isOnlyPlayable) && (unit.type === 'Albums' || unit.type === 'Playlist')) {
    unit.position = 0
    audioCore().handle.seek(0)
    if (!paused) resume()
  } else await playNextAfter(unit)
}

async function playNextAfter(ended: PlayingUnit): Promise<void> {
  // If the audio is paused at its end, the next unit stays paused too.
  if ((await skipUnit(1, audioStore.getState().paused, ALREADY_SAVED)) || playingUnit() !== ended) return
  const wasPaused = audioStore.getState().paused
  pauseAudio()
  if (!wasPaused && !deviceStore.getState().isConnectedToNetwork) ended.pendingAutoResume = 'next'
}

/** Continues a queue that has stopped for lack of a connection. */
export const resumeQueueOnReconnect = (): (() => void) =>
  onConnected(() => {
    const unit = playingUnit()
    if (unit?.pendingAutoResume !== 'next' || !mayAutoResumeUnit(unit)) return
    unit.pendingAutoResume = undefined
    audioStore.setState({ paused: false })
    void playNextAfter(unit)
  })
