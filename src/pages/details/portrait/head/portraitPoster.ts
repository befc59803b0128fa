import { getFallBackImage } from '../../../../kit/styles/fallBackImage'
import { FALLBACK_BLUR, resolveDetailsPoster } from '../../rows/backdrop/detailsImage'
import { type DetailsSubject, isMediaPage, isProgramPage } from '../../rows/rowProps'

/** The image at the top of a portrait page: the poster, or another image that is blurred. */
export function portraitPoster(subject: DetailsSubject): { imageUrl: string; blur?: number } | undefined {
  const { item, type } = subject
  const isProgram = isProgramPage(type)
  if (!isProgram && !isMediaPage(type)) return undefined
  const poster = isProgram ? item.program?.r : resolveDetailsPoster(subject)
  if (poster) return { imageUrl: poster }
  const imageUrl = (isProgram && (item.program?.m || item.program?.l)) || getFallBackImage(item, type)
  return imageUrl ? { imageUrl, blur: FALLBACK_BLUR } : undefined
}
