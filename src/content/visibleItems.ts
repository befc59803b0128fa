// What the current profile may see at this moment: by age rating, and by release window.
import { createAgeRatingFilter } from '../app/items/ageRating'
import { createReleaseFilter } from '../app/items/releaseWindow'
import type { ContentItem } from '../schemas/contentItem'

type Judged = Partial<Pick<ContentItem, '_id' | 'parental' | 'releaseschedules' | 'releaseschedule'>>

export function createVisibilityFilter(): (item: Judged) => boolean {
  const isForThisAge = createAgeRatingFilter()
  const isReleased = createReleaseFilter()
  return item => isForThisAge(item) && isReleased(item)
}
