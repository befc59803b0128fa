// What the current profile may see at this moment: by age rating, by release window, and by the country it is in.
import { createAgeRatingFilter } from '../app/items/ageRating'
import { createReleaseFilter } from '../app/items/releaseWindow'
import type { ContentItem } from '../schemas/contentItem'
import { isGeoBlocked } from './catalogue/completeness'

type Judged = Partial<Pick<ContentItem, '_id' | 'parental' | 'releaseschedules' | 'releaseschedule'>> & {
  _contentType?: string
}

export function createVisibilityFilter(): (item: Judged) => boolean {
  const isForThisAge = createAgeRatingFilter()
  const isReleased = createReleaseFilter()
  return item => isForThisAge(item) && isReleased(item) && !isGeoBlocked(item._contentType ?? '', item._id)
}
