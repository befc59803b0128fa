// How far an item has been watched, or how far its programme has run. A percentage of -1 means unknown; times are unix
// seconds.

import { findContentAdapter, getSubItemAdapter, hasSubItemAdapter } from '../../../base/app/items/contentAdapters'
import { epgStore } from '../../../base/app/stores/epgStore'
import type { EpgChannel, EpgProgram } from '../../../base/schemas/epg'
import { isSubItemData, type SubItem } from '../../../base/schemas/subItem'
import { guideOfChannel } from '../../content/guide/guideOfChannel'
import { programOnAir } from '../../content/guide/onAir'
import { getRecordingTimeStatus, type RecordingStatus } from '../lists/recordings'
import { getChildProgress, watchedPercentage, watchingStatus } from '../lists/watchings'
import type { ItemRef } from '../sync/listedItem'

export type ProgressItem = Pick<ItemRef, '_id' | '_contentType'> & {
  program?: EpgProgram | null
  catchuptv?: unknown
  interactivetv?: { pausetv_enabled?: unknown }
}

export type ContentProgress = {
  progress: number
  programData?: EpgProgram
  catchuptv?: unknown
  isFinished: boolean
  isLive: boolean
  recordingStatus: RecordingStatus | null
}

const UNKNOWN: ContentProgress = { progress: -1, isFinished: false, isLive: false, recordingStatus: null }

/** `route` is the name of the route that shows the item. */
export function contentProgress(item: ProgressItem | null | undefined, route: string, now: number): ContentProgress {
  if (!item) return UNKNOWN
  if (isSubItemData(item)) {
    const progress = Math.max(0, getChildProgress(subItemParentRef(item) ?? shownParentOf(item), item._id ?? ''))
    return { ...UNKNOWN, progress, isLive: progress > 0 }
  }
  const type = item._contentType
  const { program, ...onAir } = broadcastOf(item, route, now)
  const isBroadcast = type === 'Channels' || type === 'Radios' || type === 'Cams'
  const progress = onAir.progress < 0 && !isBroadcast ? storedPercentage(item) : onAir.progress
  const isFinished = now > Number(program?.e ?? item.program?.e ?? Number.NaN)
  return {
    progress,
    programData: program,
    catchuptv: type === 'Channels' ? (program ? item.interactivetv?.pausetv_enabled : item.catchuptv) : undefined,
    isFinished,
    isLive: progress > 0 && !isFinished,
    recordingStatus: (type === 'Recordings' && getRecordingTimeStatus(item.program, now)) || null,
  }
}

const storedPercentage = (item: ProgressItem) => Math.round(watchedPercentage(progressEntryOf(item)))

/** A recording's position is stored under its programme, in the entry of its channel. */
export function progressEntryOf(
  item: Pick<ProgressItem, '_id' | '_contentType'> & { program?: { i?: string } | null },
) {
  const entry = watchingStatus(item)
  const isRecording = findContentAdapter(item._contentType)?.type === 'Recordings'
  return isRecording ? entry?.programs?.find(({ _id }) => _id === item.program?.i) : entry?.progress
}

const subItemAdapterOf = ({ _contentType: type = '' }: ItemRef) =>
  hasSubItemAdapter(type) ? getSubItemAdapter(type) : undefined

export const subItemParentRef = (child: SubItem) => subItemAdapterOf(child)?.getParentRef(child)

function shownParentOf(child: SubItem): ItemRef | undefined {
  const type = subItemAdapterOf(child)?.parentContentType
  const shown = findContentAdapter(type)?.getNavState().item
  return shown ? { _id: shown._id, _contentType: type } : undefined
}

type Broadcast = { progress: number; program?: EpgProgram }

// The programme of an item, and how far it has run.
function broadcastOf(item: ProgressItem, route: string, now: number): Broadcast {
  const { _id = '', _contentType: type } = item
  const { epgTv, epgRadio } = epgStore.getState()
  const inGuide = (guide: EpgChannel[]) =>
    guide.length > 0 ? onAirOf(guideOfChannel(guide, _id)?.epg, now) : undefined
  const itemProgram = (type === 'Channels' || type === 'Cams') && item.program ? item.program : undefined
  return {
    progress: -1,
    program: itemProgram,
    ...(type === 'Channels' && (itemProgram ? { progress: elapsedPercentage(itemProgram, now) } : inGuide(epgTv))),
    ...(route === 'Cams' && { progress: 0 }),
    ...(route === 'Channel_Player' && inGuide(epgTv)),
    ...(type === 'Radios' && { progress: -1, ...inGuide(epgRadio) }),
  }
}

function onAirOf(programs: EpgProgram[] | undefined, now: number): Broadcast {
  const program = programOnAir(programs, now)
  return program ? { progress: elapsedPercentage(program, now), program } : { progress: 0 }
}

/** Returns 0 if the programme isn't on air, and more than 0 while it is. */
export function elapsedPercentage({ s, e }: Pick<EpgProgram, 's' | 'e'>, now: number): number {
  const [start, end] = [Number(s), Number(e)]
  return start <= now && now < end ? (Math.max(now - start, 1) / (end - start)) * 100 : 0
}
