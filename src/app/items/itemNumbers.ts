// Whether the children of an item (episodes, songs, lessons) show their numbers, and which.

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

/** Takes a content type, and every other name of one: its player's route, an alias. */
export function shouldShowItemNumbers(name: string): boolean {
  const setting = SETTINGS.get(findContentAdapter(name)?.type ?? name)
  return setting !== undefined && appStore.getState().application.settings?.[setting] !== false
}

/** An item without a number of its own is counted from its place. */
export const displayItemNumber = (number: number | string | null | undefined, index: number): number | string =>
  number == null || number === '' ? index + 1 : number
