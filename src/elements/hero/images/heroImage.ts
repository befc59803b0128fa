// Chooses which of an item's images a hero shows.
import { contentStore } from '../../../base/app/stores/contentStore'
import type { EpgProgram } from '../../../base/schemas/epg'
import { isSubItemData } from '../../../base/schemas/subItem'
import { getFallBackImage } from '../../../kit/styles/fallBackImage'
import { resolveSlideUrl } from '../../../services/content/catalogue/slides'
import { type HeroItem, type ImageSlide, isImageSlide } from '../items/heroData'

export const HERO_FILL_BLUR_AMOUNT = 10

type ImageRequest = { item: HeroItem; program?: EpgProgram; portrait: boolean }

/** `applyBlur` is true for a fallback image, which is blurred because it may have another format. */
export function resolveImageSource({ item, program, portrait }: ImageRequest): { image?: string; applyBlur: boolean } {
  if (isImageSlide(item)) return { image: resolveSlideUrl(item), applyBlur: false }
  const image = preferredImage(item, program, portrait)
  return image ? { image, applyBlur: false } : { image: getFallBackImage(item, item._contentType), applyBlur: true }
}

function preferredImage(item: Exclude<HeroItem, ImageSlide>, program: EpgProgram | undefined, portrait: boolean) {
  const type = item._contentType
  if (type === 'Channels') return portrait ? program?.r : program?.m
  if (!portrait || type === 'Albums' || type === 'Playlists') return item.images?.background || item.images?.widescreen
  if (isSubItemData(item) || type !== 'Courses') return item.images?.poster
  return item.lessons?.[contentStore.getState().courseNav.subItemIndex]?.images?.poster
}
