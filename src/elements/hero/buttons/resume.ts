// Loads what the player needs to continue a series or course.
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { stampCourseSubItems, stampSeriesSubItems } from '../../../services/content/adapters/subItemStamps'
import { findItemIndexes } from '../../../services/content/catalogue/itemIndexes'
import { continueWatchingCourse, continueWatchingEpisode } from '../../../services/content/playback/continueWatching'
import { buildCourseQueue, buildSeriesQueue } from '../../../services/content/playback/queueBuilders'
import { fetchContentData } from '../../../services/details/fetchContentData'
import { whenPositionsLoaded } from '../../../services/profiles/selection/otherDevices'

/**
 * Returns a function that tells whether the viewer has left the player. It compares routes, not their names, because
 * another title may have opened the same player.
 */
function trackLeaving(): () => boolean {
  const player = Navigation.getCurrentRoute()
  return () => Navigation.getCurrentRoute() !== player
}

/** A series without an episode to continue begins with the last season that has episodes. */
export async function resumeSeries(id: string): Promise<void> {
  const hasLeft = trackLeaving()
  const details = await fetchContentData(id, 'Series')
  await whenPositionsLoaded()
  if (hasLeft()) return
  const series = details && stampSeriesSubItems(details)
  if (!series?.seasons?.length) return Navigation.replace(ScreenNames.Seasons, { contentId: id })
  const adapter = getContentAdapter('Series')
  const { episode, episodeIndex, seasonIndex } = continueWatchingEpisode(series)
  const newest = series.seasons.map(({ episodes = [] }) => episodes.length > 0).lastIndexOf(true)
  const seasonCategoryIndex = episode ? seasonIndex : Math.max(newest, 0)
  const season = series.seasons[seasonCategoryIndex]
  const subItems = season?.episodes ?? []
  const subItem = subItems[episodeIndex]
  adapter.setNavState({
    item: series,
    seasons: series.seasons,
    season,
    seasonCategoryIndex,
    subItems,
    subItem,
    subItemIndex: episodeIndex,
    ...findItemIndexes('Series', id),
    queue: buildSeriesQueue(series, subItem?._id ?? ''),
  })
}

export async function resumeCourse(id: string): Promise<void> {
  const hasLeft = trackLeaving()
  const details = await fetchContentData(id, 'Courses')
  await whenPositionsLoaded()
  if (hasLeft()) return
  const adapter = getContentAdapter('Courses')
  if (!details) return Navigation.replace(adapter.detailsRoute, { contentId: id })
  const course = stampCourseSubItems(details)
  const { lessonIndex } = continueWatchingCourse(course)
  const subItems = course.lessons ?? []
  const subItem = subItems[lessonIndex]
  adapter.setNavState({
    item: course,
    subItems,
    subItem,
    subItemIndex: lessonIndex,
    ...findItemIndexes('Courses', id),
    queue: buildCourseQueue(course, subItem?._id ?? ''),
  })
}
