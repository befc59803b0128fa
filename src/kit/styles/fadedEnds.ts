// Fades out the ends of a scrolling view, to show that there is more content.
import { s } from '../../base/app/layout/sizes'

/** Also sets the prefixed property, because Chromium before version 120 only supports that one. */
export const maskedBy = (maskImage: string | undefined) => ({ maskImage, WebkitMaskImage: maskImage })

/** Fades out the lowest `s(20)` pixels of a scrolling view. Its content needs a bottom padding of that height. */
export const fadedBottom = () => maskedBy(`linear-gradient(to top, transparent, #000 ${s(20)}px)`)

/**
 * The styles of a column of entries. `content` has the padding that keeps the first and last entry clear of the fade.
 */
export function fadedColumn() {
  const fadeHeight = s(12)
  const gradient = `linear-gradient(transparent, #000 ${fadeHeight}px, #000 calc(100% - ${fadeHeight}px), transparent)`
  return { view: maskedBy(gradient), content: { paddingVertical: fadeHeight }, room: fadeHeight }
}
