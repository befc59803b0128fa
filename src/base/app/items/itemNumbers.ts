// Decides whether the units of a collection (episodes, songs, lessons) show their numbers.

import { appStore } from '../stores/appStore'
import { findContentAdapter } from './contentAdapters'

type NumberSetting =
  | 'show_series_episode_numbers'
  | 'show_album_song_numbers'
  | 'show_podcast_episode_numbers'
  | 'show_course_lesson_numbers'

const SETTINGS = new Map<string, NumberSetting>([
  ['Series', 'show_series_episode_numbers'],
  ['Albums', 'show_album_song_numbers'],
  ['Podcasts', 'show_podcast_episode_numbers'],
  ['Courses', 'show_course_lesson_numbers'],
])

/** `name`: a content type, the route of its player, or an alias. */
export function shouldShowItemNumbers(name: string): boolean {
  const setting = SETTINGS.get(findContentAdapter(name)?.type ?? name)
  return setting !== undefined && appStore.getState().application.settings?.[setting] !== false
}

/** A season or unit without a number shows its index in the list, counted from 1. */
export const displayItemNumber = (number: number | string | null | undefined, index: number): number | string =>
  number == null || number === '' ? index + 1 : number
