// Ends of a scrolling view that fade: what is cut off there shows that more follows.
import { s } from '../app/layout/sizes'

/** Televisions know masks by the older name only. */
export const maskedBy = (maskImage: string | undefined) => ({ maskImage, WebkitMaskImage: maskImage })

/** For a text whose content ends in as much room. */
export const fadedBottom = () => maskedBy(`linear-gradient(to top, transparent, #000 ${s(20)}px)`)

/** For a column of entries, whose content leaves them room at both ends. */
export function fadedColumn() {
  const room = s(12)
  const gradient = `linear-gradient(transparent, #000 ${room}px, #000 calc(100% - ${room}px), transparent)`
  return { view: maskedBy(gradient), content: { paddingVertical: room }, room }
}
