// What a video player is to play, as the navigation state of its type names it.

import { getContentAdapter } from '../../../app/items/contentAdapters'
import { isLiveType } from '../../../app/items/contentTypes'
import { contentStore } from '../../../app/stores/contentStore'
import type { ContentItem } from '../../../schemas/contentItem'
import type { EpgProgram } from '../../../schemas/epg'
import type { Streams } from '../addresses/platformStream'
import type { Security } from '../addresses/streamToken'

export type VideoType = 'Movies' | 'Shorts' | 'Series' | 'Courses' | 'Channels' | 'CatchupTV' | 'Recordings' | 'Cams'

/** What carries the stream. */
export type Unit = Pick<ContentItem, '_id' | 'name' | 'translations' | 'parental'> & {
  number?: number | string | null
  duration?: number | string | null
  streams?: Streams
  security?: Security
}

/** It keeps what it was made of: the navigation state may name something else by the time that its progress is written. */
export type VideoTitle = {
  type: VideoType
  /** What is sold, locked and listed: a film, a series, a course, a channel. */
  item: ContentItem
  /** The item itself, or its episode or lesson. */
  unit: Unit
  /** The place of an episode or lesson. */
  child?: { childIndex: number; subChildIndex?: number }
  season?: { number?: number | string | null; name?: string; images?: { background?: string } }
  programme?: EpgProgram
  isTrailer?: boolean
  /** A channel whose stream can't begin with its programme. */
  isLiveOnly?: boolean
}

export const isOfChannel = (type: string): boolean => isLiveType(type) || type === 'CatchupTV' || type === 'Recordings'

const NAV_KEYS = {
  Movies: 'movieNav',
  Shorts: 'shortNav',
  Series: 'seriesNav',
  Courses: 'courseNav',
  Channels: 'channelNav',
  CatchupTV: 'channelNav',
  Recordings: 'recordingNav',
  Cams: 'camNav',
} as const satisfies Record<VideoType, string>

/** The returned function makes the navigation state of the type name again what it names now. */
export function keepNavigation(type: VideoType): () => void {
  const kept = { [NAV_KEYS[type]]: contentStore.getState()[NAV_KEYS[type]] }
  return () => contentStore.setState(kept)
}

export function currentTitle(type: VideoType, isTrailer = false): VideoTitle | undefined {
  const state = contentStore.getState()
  const whole = (item: ContentItem | null | undefined, more?: Partial<VideoTitle>) =>
    item ? { type, item, unit: item as Unit, isTrailer, ...more } : undefined
  const past = (channel: ContentItem | null | undefined, programme: EpgProgram | null) =>
    programme ? whole(channel, { programme }) : undefined

  switch (type) {
    case 'Movies':
      return whole(state.movieNav.item)
    case 'Shorts':
      return whole(state.shortNav.item)
    case 'Cams':
      return whole(state.camNav.item)
    case 'Channels':
      return whole(state.channelNav.item, { programme: state.channelNav.program ?? undefined })
    case 'CatchupTV':
      return past(state.channelNav.item, state.channelNav.program)
    case 'Recordings':
      return past(channelOfRecording(state.recordingNav.channel), state.recordingNav.program)
    case 'Series':
    case 'Courses': {
      const { item, subItem, subItemIndex: childIndex } = type === 'Series' ? state.seriesNav : state.courseNav
      if (isTrailer) return whole(item)
      if (!subItem) return undefined
      const { season, seasonCategoryIndex: subChildIndex } = state.seriesNav
      const place =
        type === 'Series'
          ? { child: { childIndex, subChildIndex }, season: season ?? undefined }
          : { child: { childIndex } }
      return whole(item, { unit: subItem as Unit, ...place })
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
export const spanOf = (programme: EpgProgram | null | undefined): { start: number; end: number } | undefined =>
  programme?.s && programme.e ? { start: Number(programme.s), end: Number(programme.e) } : undefined
