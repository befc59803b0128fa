import { detailsActors } from '../../rows/cast/credits'
import { type DetailsSubject, isProgramPage } from '../../rows/rowProps'

/** The first person decides whether a cast is shown as photos or as names. */
export function portraitCast(subject: DetailsSubject) {
  const people = detailsActors(subject)
  const [first] = people
  const hasPhotos = isProgramPage(subject.type) ? first?.photo !== null : Boolean(first?.image)
  return { photoEntries: hasPhotos ? people : [], nameEntries: hasPhotos ? [] : people }
}
