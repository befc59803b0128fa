// Which of an item's pictures stands behind its page.
import { isPhone } from '../../../app/device/platform'
import { getLiveImage } from '../../../app/items/channelStills'
import { getCorrectStoragePrefix } from '../../../app/items/storagePrefix'
import { getLandscapeModeHeight, getLandscapeModeWidth, getRealHeight, getRealWidth } from '../../../app/layout/sizes'
import { getCurrentScreenNameByRef } from '../../../app/routes/currentScreen'
import { ScreenNames as S } from '../../../app/routes/screenNames'
import { continueWatchingEpisode } from '../../../content/playback/continueWatching'
import type { ContentItem } from '../../../schemas/contentItem'
import { getFallBackImage } from '../../../styles/fallBackImage'
import { type DetailsSubject, isProgramPage } from '../rowProps'

/** A picture that wasn't made to be a backdrop only gives its colours. */
export const FALLBACK_BLUR = 30

/** A phone is held sideways only while a player shows. */
const getDeviceOrientation = () => (isPhone() && /player/i.test(getCurrentScreenNameByRef()) ? 'LANDSCAPE' : 'PORTRAIT')

export function resolveDetailsPoster({ item, type, seasonIndex = 0 }: DetailsSubject): string | undefined {
  if (isProgramPage(type)) return undefined
  return (type === S.Seasons ? item.seasons?.[seasonIndex] : item)?.images?.poster || undefined
}

function primaryPicture({ item, type }: DetailsSubject): string | undefined {
  if (isProgramPage(type)) return item.program?.m
  if (type === S.Seasons && item._contentType === 'Series') {
    return item.seasons?.[continueWatchingEpisode(item).seasonIndex]?.images?.background
  }
  const mayBeWide = type === S.Course || type === S.Podcast_Episode
  return item.images?.background || (mayBeWide ? item.images?.widescreen : undefined)
}

/** The address of the backdrop, as large as the window. None for an item without any picture. */
export function getImage(request: DetailsSubject & { channel?: ContentItem; blur?: number }): string | undefined {
  const { item, type, channel } = request
  const primary = primaryPicture(request)
  const imageUrl = primary || getFallBackImage(item, type)
  if (!imageUrl) return undefined

  const isSideways = getDeviceOrientation() === 'LANDSCAPE'
  const width = Math.round(isSideways ? getLandscapeModeWidth() : getRealWidth())
  const height = Math.round(isSideways ? getLandscapeModeHeight() : getRealHeight())
  if (type === S.Program && item.program) {
    const stream = channel?._contentType === 'Channels' ? channel.streams?.urls?.standard_url : undefined
    return primary || getLiveImage(stream, item.program.s, width, height, type)
  }
  const blur = request.blur || (primary ? undefined : FALLBACK_BLUR)
  return getCorrectStoragePrefix({ imageUrl, width, height, contentType: type, blur })
}
