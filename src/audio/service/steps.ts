// From unit to unit and from collection to collection. Shuffle and repeat stay as the listener set them.
import { ALBUM_NEXT_PREV_DWELL_MS } from '../../app/constants'
import { deviceStore, onConnected } from '../../app/stores/deviceStore'
import { reloadEpgRadio } from '../../content/guide/epgBundles'
import type { PlaybackQueueEntry } from '../../content/playback/PlaybackQueue'
import { audioCore } from './audioCore'
import { audioStore } from './audioStore'
import type { AudioContentState } from './audioTypes'
import { effectiveType } from './kinds'
import { adjacentAlbum, adjacentQueueEntry, adjacentStation, type SkipDirection } from './neighbours'
import { mayAutoResumeUnit } from './playback'
import { type PlayingUnit, playingUnit } from './playingUnit'
import { saveProgress, scheduleEndedUnitSave } from './progress'
import { orderQueue, setRepeat, stateForEntry, withQueue } from './queue'
import { checkEntitlement, startUnit } from './start'
import { pauseAudio, resume, watchForPause } from './transport'

/** A song that was only skipped leaves no trace. */
function dwell(): number {
  const { type, contentState } = audioStore.getState()
  return type && effectiveType(type, contentState) === 'Albums' ? ALBUM_NEXT_PREV_DWELL_MS : 0
}

/** The end of a unit has been recorded already. */
const NO_RECORD = Number.POSITIVE_INFINITY

function playEntry(entry: PlaybackQueueEntry, minDwellMs: number, paused = false): boolean {
  const { type, contentState } = audioStore.getState()
  if (!type || !contentState) return false
  const next = stateForEntry(type, contentState, entry)
  if (!checkEntitlement(next, () => onSelectedItem(entry.id))) return false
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
  // The station doesn't wait for its programmes.
  if (type === 'Radio' && !next.programList?.length) void reloadEpgRadio()
  return true
}

let newestStep: Promise<boolean>

/** Of several that wait for details, the last one acts and answers for all. */
function stepAlbum(step: SkipDirection, minDwellMs: number, paused: boolean): Promise<boolean> {
  const from = playingUnit()
  const wasPausedMeanwhile = watchForPause(paused)
  const stepping: Promise<boolean> = adjacentAlbum(step).then(found => {
    if (stepping !== newestStep) return newestStep
    return playingUnit() === from && playCollection(found, minDwellMs, wasPausedMeanwhile())
  })
  newestStep = stepping
  return stepping
}

async function stepUnit(step: SkipDirection, staysPaused = false, minDwellMs = dwell()): Promise<boolean> {
  const { type, contentState, onRepeat } = audioStore.getState()
  if (!contentState) return false
  if (onRepeat === 'one') setRepeat('off')
  if (type === 'Radio') return playCollection(adjacentStation(contentState, step), 0, staysPaused)
  const entry = adjacentQueueEntry(step)
  if (entry === 'another album') return stepAlbum(step, minDwellMs, staysPaused)
  return entry !== undefined && playEntry(entry, minDwellMs, staysPaused)
}

/** These give whether there was somewhere to go. */
export const onNextAudio = () => stepUnit(1)
export const onPreviousAudio = () => stepUnit(-1)
export const onSwipeStep = (step: SkipDirection, staysPaused: boolean) => stepUnit(step, staysPaused)

function playableEntry(entryId: string): PlaybackQueueEntry | undefined {
  const { type, contentState } = audioStore.getState()
  return type === 'Radio' ? undefined : contentState?.queue?.peekById(entryId)
}

export function onSelectedItem(entryId: string): void {
  const entry = playableEntry(entryId)
  if (entry) playEntry(entry, 0)
}

/** Whether that entry is current now. */
export function onSwipeCommit(entryId: string, staysPaused = false): boolean {
  const entry = playableEntry(entryId)
  if (!entry) return false
  return entry === audioStore.getState().contentState?.queue?.current() || playEntry(entry, dwell(), staysPaused)
}

export async function onUnitEnded(unit: PlayingUnit): Promise<void> {
  unit.position = unit.duration
  scheduleEndedUnitSave()
  const { onRepeat, paused } = audioStore.getState()
  // What waits for a connection goes on with the next one when there is one.
  const isAlone = onRepeat === 'on' && !adjacentQueueEntry(1) && unit.state.queue?.firstPlayable()
  if ((onRepeat === 'one' || isAlone) && (unit.type === 'Albums' || unit.type === 'Playlist')) {
    unit.position = 0
    audioCore().handle.seek(0)
    if (!paused) resume()
  } else await stepOnFrom(unit)
}

async function stepOnFrom(ended: PlayingUnit): Promise<void> {
  // A seek may reach the end during a pause.
  if ((await stepUnit(1, audioStore.getState().paused, NO_RECORD)) || playingUnit() !== ended) return
  const wasPaused = audioStore.getState().paused
  pauseAudio()
  if (!wasPaused && !deviceStore.getState().isConnectedToNetwork) ended.awaits = 'next'
}

/** A queue that ran dry for want of a connection goes on when there is one. Until the returned function is called. */
export const resumeQueueOnReconnect = (): (() => void) =>
  onConnected(() => {
    const unit = playingUnit()
    if (unit?.awaits !== 'next' || !mayAutoResumeUnit(unit)) return
    unit.awaits = undefined
    audioStore.setState({ paused: false })
    void stepOnFrom(unit)
  })
