// What a video player is to play, as the navigation state of its type names it.

import { getContentAdapter } from '../../../app/items/contentAdapters'
import { CONTENT_TYPE_CONFIG, isLiveType } from '../../../app/items/contentTypes'
import { contentStore } from '../../../app/stores/contentStore'
import { refreshFromCatalogue } from '../../../content/catalogue/catalogueItems'
import type { ContentItem, ContentTypeName } from '../../../schemas/contentItem'
import type { EpgProgram } from '../../../schemas/epg'
import type { Streams } from '../addresses/platformStream'
import type { StreamSecurity } from '../addresses/streamToken'

type Config = typeof CONTENT_TYPE_CONFIG
type WithPicture = { [Name in ContentTypeName]: Config[Name]['audioType'] extends undefined ? Name : never }

/** A programme of the past is no content type. Reels and games are played by pages of their own. */
export type VideoType = Exclude<WithPicture[ContentTypeName], 'Verticals' | 'Games'> | 'CatchupTV'

/** What carries the stream. */
export type PlayableUnit = Pick<ContentItem, '_id' | 'name' | 'translations' | 'parental'> & {
  number?: number | string | null
  duration?: number | string | null
  streams?: Streams
  security?: StreamSecurity
}

/** It keeps what it was made of: the navigation state may name something else by the time that its progress is written. */
export type VideoTitle = {
  type: VideoType
  /** What is sold, locked and listed: a film, a series, a course, a channel. */
  item: ContentItem
  /** The item itself, or its episode or lesson. */
  unit: PlayableUnit
  /** The place of an episode or lesson. */
  child?: { childIndex: number; subChildIndex?: number }
  season?: { number?: number | string | null; name?: string; images?: { background?: string } }
  program?: EpgProgram
  isTrailer?: boolean
  /** A channel whose stream can't begin with its programme. */
  isLiveOnly?: boolean
}

export const isBroadcastType = (type: string): boolean =>
  isLiveType(type) || type === 'CatchupTV' || type === 'Recordings'

const configOf = (type: VideoType) => CONTENT_TYPE_CONFIG[type === 'CatchupTV' ? 'Channels' : type]

/** What a profile's progress calls a part of such a title; nothing for what plays as a whole. */
export const playedUnitOf = (type: VideoType) => configOf(type).playedUnit

/** The returned function makes the navigation state of the type name again what it names now. */
export function snapshotNavState(type: VideoType): () => void {
  const { navKey } = configOf(type)
  const kept = { [navKey]: contentStore.getState()[navKey] }
  return () => contentStore.setState(kept)
}

/** The navigation state keeps whole records, also for a channel that is on for days and for all that one zaps to from there. */
export function withRefreshedItem(title: VideoTitle): VideoTitle {
  const item = refreshFromCatalogue(title.type, title.item)
  return { ...title, item, unit: title.unit === title.item ? (item as PlayableUnit) : title.unit }
}

type PartsNav = { item: ContentItem | null; subItem: object | null; subItemIndex: number }

export function currentTitle(type: VideoType, isTrailer = false): VideoTitle | undefined {
  const state = contentStore.getState()
  const whole = (item: ContentItem | null | undefined, more?: Partial<VideoTitle>) =>
    item ? withRefreshedItem({ type, item, unit: item as PlayableUnit, isTrailer, ...more }) : undefined
  const past = (channel: ContentItem | null | undefined, program: EpgProgram | null) =>
    program ? whole(channel, { program }) : undefined
  const part = ({ item, subItem, subItemIndex: childIndex }: PartsNav) => {
    if (isTrailer) return whole(item)
    return subItem ? whole(item, { unit: subItem as PlayableUnit, child: { childIndex } }) : undefined
  }

  switch (type) {
    case 'Channels':
      return whole(state.channelNav.item, { program: state.channelNav.program ?? undefined })
    case 'CatchupTV':
      return past(state.channelNav.item, state.channelNav.program)
    case 'Recordings':
      return past(channelOfRecording(state.recordingNav.channel), state.recordingNav.program)
    case 'Series': {
      const { season, seasonCategoryIndex: subChildIndex } = state.seriesNav
      const title = part(state.seriesNav)
      return title?.child ? { ...title, child: { ...title.child, subChildIndex }, season: season ?? undefined } : title
    }
    default: {
      const nav = state[configOf(type).navKey]
      return 'subItem' in nav ? part(nav) : whole(nav.item)
    }
  }
}

/** A recording keeps its channel as it was then; the catalogue knows its address and its price of today. */
function channelOfRecording(stored: { _id?: string; i?: string } | null): ContentItem | undefined {
  if (!stored) return undefined
  const channels = getContentAdapter('Channels')
  return channels.getFlatList().get(stored._id ?? stored.i ?? '') ?? channels.prepareItem(stored)
}

/** Unix times. */
export const programSpanOf = (program: EpgProgram | null | undefined): { start: number; end: number } | undefined =>
  program?.s && program.e ? { start: Number(program.s), end: Number(program.e) } : undefined
