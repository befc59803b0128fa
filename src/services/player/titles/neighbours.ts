// Finds the items before and after the one that plays.
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { getTypeConfig } from '../../../base/app/items/contentTypes'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { PlaybackQueue } from '../../content/playback/PlaybackQueue'
import { isIdPlayableNow } from '../../content/playback/playableNow'
import { downloadKeyForItem } from '../../downloads/cachedItems'
import { type PlayableUnit, playedUnitKeyOf, type VideoType } from './videoTitle'

export type Step = 1 | -1
export type Neighbour = { unit: PlayableUnit; choose(): void }

export const wrapIndex = (index: number, length: number): number => ((index % length) + length) % length

const queueOf = (type: VideoType) =>
  (getContentAdapter(type).getNavState() as { queue?: unknown }).queue as PlaybackQueue<PlayableUnit> | undefined

/** In a queue, only the sign of `offset` counts: the neighbour is the next or the previous playable entry. */
export function neighbourOf(type: VideoType, offset: number): Neighbour | undefined {
  if (playedUnitKeyOf(type)) {
    const queue = queueOf(type)
    const entry = offset > 0 ? queue?.peekNextPlayable() : queue?.peekPreviousPlayable()
    return entry && { unit: entry.item, choose: () => chooseUnit(type, entry.originalIndex, entry.seasonIndex) }
  }
  const { shortNav, camNav, channelNav } = contentStore.getState()
  switch (type) {
    case 'Shorts': {
      const { itemList, itemIndex } = shortNav
      // Without a connection, shorts that aren't on the device are skipped.
      const isUnavailable = (short: ContentItem | undefined) => short && !isIdPlayableNow(downloadKeyForItem(short))
      let index = itemIndex + offset
      while (isUnavailable(itemList[index])) index += offset
      return neighbourAt(type, itemList, index)
    }
    case 'Cams':
    case 'Channels':
    case 'CatchupTV': {
      const { itemList, itemIndex } = type === 'Cams' ? camNav : channelNav
      return itemList.length > 1
        ? neighbourAt(type, itemList, wrapIndex(itemIndex + offset, itemList.length))
        : undefined
    }
    default:
      return undefined
  }
}

function neighbourAt(type: string, list: readonly object[], itemIndex: number): Neighbour | undefined {
  const item = list[itemIndex]
  return item && { unit: item as PlayableUnit, choose: () => getContentAdapter(type).setNavState({ item, itemIndex }) }
}

export function chooseShort(index: number): void {
  neighbourAt('Shorts', contentStore.getState().shortNav.itemList, index)?.choose()
}

/** Chooses an episode by its index in the season, or a lesson by its index in the course. */
export function chooseUnit(type: VideoType, subItemIndex: number, seasonIndex = 0): void {
  const adapter = getContentAdapter(type)
  const { item } = adapter.getNavState()
  const season = type === 'Series' ? item?.seasons?.[seasonIndex] : undefined
  const unitsKey = getTypeConfig(type).unitsKey as 'lessons'
  const subItems: readonly PlayableUnit[] = (type === 'Series' ? season?.episodes : item?.[unitsKey]) ?? []
  const subItem = subItems[subItemIndex]
  if (!subItem) return
  queueOf(type)?.jumpTo(subItem._id)
  const seasonState = season && { season, seasonCategoryIndex: seasonIndex }
  adapter.setNavState({ subItem, subItems, subItemIndex, ...seasonState })
}
