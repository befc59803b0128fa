import { detailsActors } from '../../rows/cast/credits'
import { type DetailsSubject, isProgramPage } from '../../rows/rowProps'

/** A cast is shown as photos if its first person has one, otherwise as names. */
export function portraitCast(subject: DetailsSubject) {
  const people = detailsActors(subject)
  const [first] = people
  const hasPhotos = isProgramPage(subject.type) ? first?.photo !== null : Boolean(first?.image)
  return { photoEntries: hasPhotos ? people : [], nameEntries: hasPhotos ? [] : people }
}
