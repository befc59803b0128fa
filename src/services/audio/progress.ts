// Saves the position that a profile has reached in what it listens to.

import { awakeTimeMs } from '../../base/app/clocks/deviceClock'
import { LIVE_EDGE_MIN_WATCH_MS } from '../../base/app/constants'
import { CONTENT_TYPE_CONFIG } from '../../base/app/items/contentTypes'
import { isFeatureEnabled } from '../../base/app/operator/features'
import { Navigation } from '../../base/app/routes/navigation'
import { findChild } from '../content/playback/watchingEntries'
import { resumePosition } from '../player/titles/titleProgress'
import { manageWatching, watchingStatus } from '../profiles/lists/watchings'
import { writeRecommendation } from '../profiles/taste/tally'
import { type PlayingUnit, playingUnit } from './playingUnit'
import { getAudioTypeConfig, progressId } from './typeConfig'
import type { AudioContentState, AudioPlayerType } from './types'

/** 0 for audio that isn't spoken. */
export function startPositionOf(type: AudioPlayerType, state: AudioContentState): number {
  const { isSpoken, progressType } = getAudioTypeConfig(type, state)
  if (!isSpoken) return 0
  const entry = watchingStatus({ _id: state.item?._id, _contentType: progressType })
  return resumePosition(findChild(entry, progressId(state.subItem) ?? ''))
}

/** Whether the position was saved: saving it again might overwrite the progress of another device. */
const isPositionSaved = ({ position, savedPosition = Number.NaN }: PlayingUnit) =>
  Math.abs(position - savedPosition) < 1

/** The position that was reached on another device, if this device's position is saved. */
export function positionFromOtherDevice(unit: PlayingUnit): number | undefined {
  const stored = startPositionOf(unit.type, unit.state)
  return stored && isPositionSaved(unit) && Math.abs(stored - unit.position) > 1 ? stored : undefined
}

/** Whether the unit has played, and was open for at least `minDwellMs`, or a minute for a station. */
const hasPlayed = ({ firstPlayedAt, startedAt, type }: PlayingUnit, minDwellMs: number) =>
  firstPlayedAt !== undefined && awakeTimeMs() - startedAt >= (type === 'Radio' ? LIVE_EDGE_MIN_WATCH_MS : minDwellMs)

const counted = new WeakSet<PlayingUnit>()

const COUNTED_TYPES: readonly AudioPlayerType[] = ['Albums', 'Podcasts', 'Radio']

/** Counts the item's tags and genres for the profile's recommendations, at most once per `PlayingUnit`. */
function countForRecommendations(unit: PlayingUnit): void {
  const { item } = unit.state
  if (!item || !COUNTED_TYPES.includes(unit.type) || counted.has(unit)) return
  counted.add(unit)
  void writeRecommendation({ contentType: unit.type, tags: item.tags, genres: item.genres })
}

function progressRecord(minDwellMs: number): Parameters<typeof manageWatching>[0] | undefined {
  const unit = playingUnit()
  if (!unit || !hasPlayed(unit, minDwellMs)) return undefined
  const { type, state, duration, position } = unit
  const { item, subItem, subItemIndex: childIndex = 0 } = state
  const { progressType } = getAudioTypeConfig(type, state)
  const canBeSaved = isFeatureEnabled('watchlist') && (duration > 0 || type === 'Radio')
  if (!item || !progressType || !canBeSaved) return undefined
  unit.savedAt = awakeTimeMs()
  unit.savedPosition = position
  const _id = progressId(subItem)
  const { playedUnit } = CONTENT_TYPE_CONFIG[progressType]
  const child = playedUnit && _id && { [playedUnit]: { _id, childIndex } }
  return {
    data: { ...item, _contentType: progressType },
    isWatching: false,
    duration,
    position,
    ...child,
  }
}

const ENDED_SAVE_DELAY_MS = 1000
let pendingSave: { record: ReturnType<typeof progressRecord>; timer: ReturnType<typeof setTimeout> } | undefined

export function saveProgress(minDwellMs = 0): void {
  const unit = playingUnit()
  if (unit && hasPlayed(unit, minDwellMs)) countForRecommendations(unit)
  const record = unit && !isPositionSaved(unit) && progressRecord(minDwellMs)
  if (!record) return
  flushEndedUnitSave()
  void manageWatching(record)
}

/**
 * Delays the save of a unit that has ended: saving re-renders the rails with the profile's lists, which would hold up
 * the next unit.
 */
export function scheduleEndedUnitSave(): void {
  flushEndedUnitSave()
  pendingSave = { record: progressRecord(0), timer: setTimeout(flushEndedUnitSave, ENDED_SAVE_DELAY_MS) }
}

/** Saves the progress of an ended unit, if its delayed save is still pending. */
export function flushEndedUnitSave(): void {
  if (!pendingSave) return
  const { record, timer } = pendingSave
  pendingSave = undefined
  clearTimeout(timer)
  if (record) void manageWatching(record)
}

export function saveSpokenProgress(): void {
  const unit = playingUnit()
  if (unit && getAudioTypeConfig(unit.type, unit.state).isSpoken) saveProgress()
}

export function onBack(skipNavigation = false, minDwellMs = 0): void {
  saveProgress(minDwellMs)
  if (!skipNavigation) Navigation.goBack()
}
