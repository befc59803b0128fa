import { detailsActors } from '../../rows/cast/credits'
import { type DetailsSubject, isProgramPage } from '../../rows/rowProps'

/** The first person decides whether a cast is shown by its portraits or by its names. */
export function portraitCast(subject: DetailsSubject) {
  const people = detailsActors(subject)
  const [first] = people
  const hasPictures = isProgramPage(subject.type) ? first?.photo !== null : Boolean(first?.image)
  return { pictured: hasPictures ? people : [], named: hasPictures ? [] : people }
}
