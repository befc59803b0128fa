// Adds the type, and the id of the series or course, to the episodes of a series and the lessons of a course.
import type { ContentItem } from '../../../base/schemas/contentItem'

const stamp = (_contentType: string, parent: object) => (child: object) => ({ ...child, ...parent, _contentType })

export function stampSeriesSubItems(series: ContentItem): ContentItem {
  const stampEpisode = stamp('SeriesEpisode', { grandparent_id: series._id })
  const seasons = series.seasons?.map(season => ({ ...season, episodes: season.episodes?.map(stampEpisode) }))
  return { ...series, seasons } as ContentItem
}

export const stampCourseSubItems = (course: ContentItem) =>
  ({ ...course, lessons: course.lessons?.map(stamp('CourseLesson', { parent_id: course._id })) }) as ContentItem
