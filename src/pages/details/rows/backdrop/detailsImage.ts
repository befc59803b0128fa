// Chooses the image behind an item's details page.
import { isPhone } from '../../../../base/app/device/platform'
import { getLiveImage } from '../../../../base/app/items/channelStills'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import {
  getLandscapeModeHeight,
  getLandscapeModeWidth,
  getRealHeight,
  getRealWidth,
} from '../../../../base/app/layout/sizes'
import { getCurrentScreenNameByRef } from '../../../../base/app/routes/currentScreen'
import { ScreenNames as S } from '../../../../base/app/routes/screenNames'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { getFallBackImage } from '../../../../kit/styles/fallBackImage'
import { continueWatchingEpisode } from '../../../../services/content/playback/continueWatching'
import { type DetailsSubject, isProgramPage } from '../rowProps'

export const FALLBACK_BLUR = 30

/** Assumes that a phone is in landscape in a player, and in portrait elsewhere. */
const getDeviceOrientation = () => (isPhone() && /player/i.test(getCurrentScreenNameByRef()) ? 'LANDSCAPE' : 'PORTRAIT')

export function resolveDetailsPoster({ item, type, seasonIndex = 0 }: DetailsSubject): string | undefined {
  if (isProgramPage(type)) return undefined
  return (type === S.Seasons ? item.seasons?.[seasonIndex] : item)?.images?.poster || undefined
}

function primaryImage({ item, type }: DetailsSubject): string | undefined {
  if (isProgramPage(type)) return item.program?.m
  if (type === S.Seasons && item._contentType === 'Series') {
    return item.seasons?.[continueWatchingEpisode(item).seasonIndex]?.images?.background
  }
  const mayBeWide = type === S.Course || type === S.Podcast_Episode
  return item.images?.background || (mayBeWide ? item.images?.widescreen : undefined)
}

export function getImage(request: DetailsSubject & { channel?: ContentItem; blur?: number }): string | undefined {
  const { item, type, channel } = request
  const primary = primaryImage(request)
  const imageUrl = primary || getFallBackImage(item, type)
  if (!imageUrl) return undefined

  const isLandscape = getDeviceOrientation() === 'LANDSCAPE'
  const width = Math.round(isLandscape ? getLandscapeModeWidth() : getRealWidth())
  const height = Math.round(isLandscape ? getLandscapeModeHeight() : getRealHeight())
  if (type === S.Program && item.program) {
    const stream = channel?._contentType === 'Channels' ? channel.streams?.urls?.standard_url : undefined
    return primary || getLiveImage(stream, item.program.s, width, height, type)
  }
  const blur = request.blur || (primary ? undefined : FALLBACK_BLUR)
  return getCorrectStoragePrefix({ imageUrl, width, height, contentType: type, blur })
}
