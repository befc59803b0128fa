// Filters catalogue items by what the current profile may see now: by age rating, release window and country.
import { createAgeRatingFilter } from '../../base/app/items/ageRating'
import { createReleaseFilter } from '../../base/app/items/releaseWindow'
import type { ContentItem } from '../../base/schemas/contentItem'
import { isGeoBlocked } from './catalogue/loadResults'

type VisibilityFields = Partial<Pick<ContentItem, '_id' | 'parental' | 'releaseschedules' | 'releaseschedule'>> & {
  _contentType?: string
}

export function createVisibilityFilter(): (item: VisibilityFields) => boolean {
  const isForThisAge = createAgeRatingFilter()
  const isReleased = createReleaseFilter()
  return item => isForThisAge(item) && isReleased(item) && !isGeoBlocked(item._contentType ?? '', item._id)
}
