// How far a profile has got in what it listens to.

import { LIVE_EDGE_MIN_WATCH_MS } from '../../app/constants'
import { CONTENT_TYPE_CONFIG } from '../../app/items/contentTypes'
import { isFeatureEnabled } from '../../app/operator/features'
import { Navigation } from '../../app/routes/navigation'
import { findChild } from '../../content/playback/watchingEntries'
import { resumePosition } from '../../player/service/titles/titleProgress'
import { manageWatching, watchingStatus } from '../../profiles/service/lists/watchings'
import { writeRecommendation } from '../../profiles/service/taste/tally'
import type { AudioContentState, AudioPlayerType } from './audioTypes'
import { kindOf, progressId } from './kinds'
import { type PlayingUnit, playingUnit } from './playingUnit'

/** Music always starts at its beginning. */
export function startPositionOf(type: AudioPlayerType, state: AudioContentState): number {
  const { isSpoken, progressType } = kindOf(type, state)
  if (!isSpoken) return 0
  const entry = watchingStatus({ _id: state.item?._id, _contentType: progressType })
  return resumePosition(findChild(entry, progressId(state.subItem) ?? ''))
}

/** Another device may have gone on since: a place that is stored already isn't written again. */
const isStored = ({ position, savedPosition = Number.NaN }: PlayingUnit) => Math.abs(position - savedPosition) < 1

/** Where another device has got to, unless the listener has moved on here. */
export function positionFromOtherDevice(unit: PlayingUnit): number | undefined {
  const stored = startPositionOf(unit.type, unit.state)
  return stored && isStored(unit) && Math.abs(stored - unit.position) > 1 ? stored : undefined
}

/** It was really heard, and for at least `minDwellMs`; a station for a minute. */
const wasHeard = ({ heardAt, startedAt, type }: PlayingUnit, minDwellMs: number) =>
  heardAt !== undefined && performance.now() - startedAt >= (type === 'Radio' ? LIVE_EDGE_MIN_WATCH_MS : minDwellMs)

const counted = new WeakSet<PlayingUnit>()

const COUNTED_TYPES: readonly AudioPlayerType[] = ['Albums', 'Podcasts', 'Radio']

/** Counts what it is about, once: collections like it are then recommended. */
function countTaste(unit: PlayingUnit): void {
  const { item } = unit.state
  if (!item || !COUNTED_TYPES.includes(unit.type) || counted.has(unit)) return
  counted.add(unit)
  void writeRecommendation({ contentType: unit.type, tags: item.tags, genres: item.genres })
}

function recordOf(minDwellMs: number): Parameters<typeof manageWatching>[0] | undefined {
  const unit = playingUnit()
  if (!unit || !wasHeard(unit, minDwellMs)) return undefined
  const { type, state, duration, position } = unit
  const { item, subItem, subItemIndex: childIndex = 0 } = state
  const { progressType } = kindOf(type, state)
  const isKept = isFeatureEnabled('watchlist') && (duration > 0 || type === 'Radio')
  if (!item || !progressType || !isKept) return undefined
  unit.savedAt = performance.now()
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

/** Long enough for the next unit to be heard. */
const ENDED_WRITE_MS = 1000
let ended: { record: ReturnType<typeof recordOf>; timer: ReturnType<typeof setTimeout> } | undefined

export function saveProgress(minDwellMs = 0): void {
  const unit = playingUnit()
  if (unit && wasHeard(unit, minDwellMs)) countTaste(unit)
  const record = unit && !isStored(unit) && recordOf(minDwellMs)
  if (!record) return
  flushEndedUnit()
  void manageWatching(record)
}

/** A write redraws the rails that show the profile's lists, and the next song must not wait for that. */
export function scheduleEndedUnitSave(): void {
  flushEndedUnit()
  ended = { record: recordOf(0), timer: setTimeout(flushEndedUnit, ENDED_WRITE_MS) }
}

/** At once, for a page or a profile that is about to go. */
export function flushEndedUnit(): void {
  if (!ended) return
  const { record, timer } = ended
  ended = undefined
  clearTimeout(timer)
  if (record) void manageWatching(record)
}

/** What goes on where it stopped is also stored while it plays, and whenever it is paused or cut short. */
export function saveSpokenProgress(): void {
  const unit = playingUnit()
  if (unit && kindOf(unit.type, unit.state).isSpoken) saveProgress()
}

/** Leaves the player's screen; the sound goes on. */
export function onBack(skipNavigation = false, minDwellMs = 0): void {
  saveProgress(minDwellMs)
  if (!skipNavigation) Navigation.goBack()
}
