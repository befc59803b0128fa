// Marks the children of an item as what they are, so that they can stand in lists by themselves.
import type { ContentItem } from '../../schemas/contentItem'

const stamp = (_contentType: string) => (child: object) => ({ ...child, _contentType })

export const stampSeriesSubItems = (series: ContentItem) =>
  ({
    ...series,
    seasons: series.seasons?.map(season => ({ ...season, episodes: season.episodes?.map(stamp('SeriesEpisode')) })),
  }) as ContentItem

export const stampCourseSubItems = (course: ContentItem) =>
  ({ ...course, lessons: course.lessons?.map(stamp('CourseLesson')) }) as ContentItem
