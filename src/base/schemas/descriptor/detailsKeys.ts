// The elements that make a screen a details page.
import type { HeroEntry } from './elements'

const DETAILS_KEYS = [
  'details_compact',
  'details_sleek',
  'details_top',
  'details_standard',
  'details_audio_standard',
  'details_playlist_standard',
  'details_rss_standard',
  'details_miracle',
  'details_contributor_standard',
]

export const heroHasDetailsKey = (entry: HeroEntry): boolean => DETAILS_KEYS.some(key => key in (entry ?? {}))
