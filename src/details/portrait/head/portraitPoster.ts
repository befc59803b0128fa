import { getFallBackImage } from '../../../styles/fallBackImage'
import { FALLBACK_BLUR, resolveDetailsPoster } from '../../rows/backdrop/detailsImage'
import { type DetailsSubject, isMediaPage, isProgrammePage } from '../../rows/rowProps'

/** The picture at the head of an upright page. One that wasn't made for that only gives its colours. */
export function portraitPoster(subject: DetailsSubject): { imageUrl: string; blur?: number } | undefined {
  const { item, type } = subject
  const isProgramme = isProgrammePage(type)
  if (!isProgramme && !isMediaPage(type)) return undefined
  const poster = isProgramme ? item.program?.r : resolveDetailsPoster(subject)
  if (poster) return { imageUrl: poster }
  const imageUrl = (isProgramme && (item.program?.m || item.program?.l)) || getFallBackImage(item, type)
  return imageUrl ? { imageUrl, blur: FALLBACK_BLUR } : undefined
}
