// Finds the episode or lesson with which a viewer continues a series or a course. A result without `episode` or
// `lesson` starts from the beginning.
import { WATCHED_THRESHOLD } from '../../../base/app/constants'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { childList } from './watchingEntries'

type Child = { _id: string }
type Progress = Pick<NonNullable<WatchingEntry['children']>[number], '_id' | 'duration' | 'position'>
type Series = Child & { seasons?: readonly { episodes?: readonly Child[] }[] }
type Course = Child & { lessons?: readonly Child[] }

export type EpisodeToContinue = { episodeIndex: number; seasonIndex: number; episode?: Progress }
export type LessonToContinue = { lessonIndex: number; lesson?: Progress }

const isStarted = ({ duration, position }: Progress) => Number(duration) > 0 && Number(position) > 0
const isFinished = (child: Progress) =>
  isStarted(child) && Number(child.position) / Number(child.duration) >= WATCHED_THRESHOLD
const fromItsStart = ({ _id }: Child): Progress => ({ _id, duration: 0, position: 0 })

const findNextUnwatched = <Item extends Child>(items: readonly Item[], watched: readonly Progress[]) =>
  items.find(({ _id }) => !watched.some(child => child._id === _id && isFinished(child)))

const watchedOf = (type: string, { _id }: Child) => childList(getContentAdapter(type).getWatchingStatus(_id))

export function continueWatchingEpisode(
  series: Series,
  watched: readonly Progress[] = watchedOf('Series', series),
): EpisodeToContinue {
  const last = watched.at(-1)
  const episodes = (series.seasons ?? []).flatMap(({ episodes = [] }, seasonIndex) =>
    episodes.map(({ _id }, episodeIndex) => ({ _id, indexes: { episodeIndex, seasonIndex } })),
  )
  // The first episode of the series: the first season may not have any episodes yet.
  const beginning = episodes[0]?.indexes ?? { episodeIndex: 0, seasonIndex: 0 }
  const lastIndex = episodes.findIndex(({ _id }) => _id === last?._id)
  const indexes = episodes[lastIndex]?.indexes
  if (!last || !indexes) return beginning
  if (isStarted(last) && !isFinished(last)) return { ...indexes, episode: last }
  const next = findNextUnwatched(episodes.slice(lastIndex + 1), watched)
  if (next) return { ...next.indexes, episode: fromItsStart(next) }
  return isStarted(last) ? beginning : { ...indexes, episode: last }
}

export function continueWatchingCourse(
  course: Course,
  watched: readonly Progress[] = watchedOf('Courses', course),
): LessonToContinue {
  const { lessons = [] } = course
  const last = watched.at(-1)
  const lastIndex = lessons.findIndex(({ _id }) => _id === last?._id)
  if (!last || lastIndex < 0 || !watched.some(({ position }) => Number(position))) return { lessonIndex: 0 }
  if (!isFinished(last)) return { lessonIndex: lastIndex, lesson: last }
  const next = findNextUnwatched(lessons.slice(lastIndex + 1), watched)
  return next ? { lessonIndex: lessons.indexOf(next), lesson: fromItsStart(next) } : { lessonIndex: 0 }
}
