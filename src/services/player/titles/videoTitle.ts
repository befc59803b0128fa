// The title that a video player plays, read from the navigation state of its type.

import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { CONTENT_TYPE_CONFIG, isLiveType } from '../../../base/app/items/contentTypes'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem, ContentTypeName } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { refreshFromCatalogue } from '../../content/catalogue/catalogueItems'
import type { Streams } from '../addresses/platformStream'
import type { StreamSecurity } from '../addresses/streamToken'

type Config = typeof CONTENT_TYPE_CONFIG
type VideoTypeNames = { [Name in ContentTypeName]: Config[Name]['audioType'] extends undefined ? Name : never }

/** Includes catch-up, which is no content type. */
export type VideoType = Exclude<VideoTypeNames[ContentTypeName], 'Verticals' | 'Games'> | 'CatchupTV'

/** The record that has the stream, such as a film or an episode. */
export type PlayableUnit = Pick<ContentItem, '_id' | 'name' | 'translations' | 'parental'> & {
  number?: number | string | null
  duration?: number | string | null
  streams?: Streams
  security?: StreamSecurity
}

/** A snapshot: the navigation state may already name another title when this one's progress is saved. */
export type VideoTitle = {
  type: VideoType
  /** The record that is sold and listed, such as a film or a series. */
  item: ContentItem
  /** The item itself, or its episode or lesson. */
  unit: PlayableUnit
  /** `childIndex` is the index of the episode or lesson, `subChildIndex` that of the season. */
  child?: { childIndex: number; subChildIndex?: number }
  season?: { number?: number | string | null; name?: string; images?: { background?: string } }
  program?: EpgProgram
  isTrailer?: boolean
  /** Uses a channel's plain live stream, not one that begins with the programme. */
  isLiveOnly?: boolean
}

export const isBroadcastType = (type: string): boolean =>
  isLiveType(type) || type === 'CatchupTV' || type === 'Recordings'

const configOf = (type: VideoType) => CONTENT_TYPE_CONFIG[type === 'CatchupTV' ? 'Channels' : type]

/** The key of the played unit, such as "episode", in changes of the viewer's progress. */
export const playedUnitKeyOf = (type: VideoType) => configOf(type).playedUnit

/** Returns a function that restores the current navigation state of the type. */
export function snapshotNavState(type: VideoType): () => void {
  const { navKey } = configOf(type)
  const snapshot = { [navKey]: contentStore.getState()[navKey] }
  return () => contentStore.setState(snapshot)
}

/** Updates the item with the stream URLs and prices of the loaded catalogue. */
export function withRefreshedItem(title: VideoTitle): VideoTitle {
  const item = refreshFromCatalogue(title.type, title.item)
  return { ...title, item, unit: title.unit === title.item ? (item as PlayableUnit) : title.unit }
}

type UnitsNav = { item: ContentItem | null; subItem: object | null; subItemIndex: number }

export function currentTitle(type: VideoType, isTrailer = false): VideoTitle | undefined {
  const state = contentStore.getState()
  const titleOf = (item: ContentItem | null | undefined, more?: Partial<VideoTitle>) =>
    item ? withRefreshedItem({ type, item, unit: item as PlayableUnit, isTrailer, ...more }) : undefined
  const programTitleOf = (channel: ContentItem | null | undefined, program: EpgProgram | null) =>
    program ? titleOf(channel, { program }) : undefined
  const unitTitleOf = ({ item, subItem, subItemIndex: childIndex }: UnitsNav) => {
    if (isTrailer) return titleOf(item)
    return subItem ? titleOf(item, { unit: subItem as PlayableUnit, child: { childIndex } }) : undefined
  }

  switch (type) {
    case 'Channels':
      return titleOf(state.channelNav.item, { program: state.channelNav.program ?? undefined })
    case 'CatchupTV':
      return programTitleOf(state.channelNav.item, state.channelNav.program)
    case 'Recordings':
      return programTitleOf(channelOfRecording(state.recordingNav.channel), state.recordingNav.program)
    case 'Series': {
      const { season, seasonCategoryIndex: subChildIndex } = state.seriesNav
      const title = unitTitleOf(state.seriesNav)
      return title?.child ? { ...title, child: { ...title.child, subChildIndex }, season: season ?? undefined } : title
    }
    default: {
      const nav = state[configOf(type).navKey]
      return 'subItem' in nav ? unitTitleOf(nav) : titleOf(nav.item)
    }
  }
}

/** The catalogue's channel has priority, as a recording's copy of its channel gets outdated. */
function channelOfRecording(stored: { _id?: string; i?: string } | null): ContentItem | undefined {
  if (!stored) return undefined
  const channels = getContentAdapter('Channels')
  return channels.getFlatList().get(stored._id ?? stored.i ?? '') ?? channels.prepareItem(stored)
}

/** Unix times in seconds. */
export const programSpanOf = (program: EpgProgram | null | undefined): { start: number; end: number } | undefined =>
  program?.s && program.e ? { start: Number(program.s), end: Number(program.e) } : undefined
