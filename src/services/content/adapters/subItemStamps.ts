// Adds the type and the parent's id to the children of an item, so that they can be shown in lists without their
// parent.
import type { ContentItem } from '../../../base/schemas/contentItem'

const stamp = (_contentType: string, parent: object) => (child: object) => ({ ...child, ...parent, _contentType })

export function stampSeriesSubItems(series: ContentItem): ContentItem {
  const stampEpisode = stamp('SeriesEpisode', { grandparent_id: series._id })
  const seasons = series.seasons?.map(season => ({ ...season, episodes: season.episodes?.map(stampEpisode) }))
  return { ...series, seasons } as ContentItem
}

export const stampCourseSubItems = (course: ContentItem) =>
  ({ ...course, lessons: course.lessons?.map(stamp('CourseLesson', { parent_id: course._id })) }) as ContentItem
