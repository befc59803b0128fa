// The sections of a film or an episode that a viewer may skip, such as the intro.
import { appStore } from '../../../base/app/stores/appStore'
import { findByLanguage } from '../../../base/app/texts/findByLanguage'
import { getTranslation } from '../../../base/app/texts/texts'
import type { VideoTitle } from './videoTitle'

/** `start` and `end` are positions in seconds. */
export type SkippableSection = { start: number; end: number; label: string }

type Marker = {
  start_seconds?: unknown
  end_seconds?: unknown
  /** The button's label by language. */
  translations?: readonly { l?: string; t?: string }[]
}

export function skippableSectionsOf({ type, unit, isTrailer }: VideoTitle): SkippableSection[] {
  const markers = (unit.streams as { skip?: readonly Marker[] | null } | undefined)?.skip
  if (isTrailer || !Array.isArray(markers) || (type !== 'Movies' && type !== 'Series')) return []
  const { selectedLanguage } = appStore.getState()
  return (markers as readonly Marker[])
    .map(({ start_seconds, end_seconds, translations }) => ({
      start: Number(start_seconds),
      end: Number(end_seconds),
      label: findByLanguage(translations, selectedLanguage)?.t || getTranslation('skip'),
    }))
    .filter(({ start, end }) => end > start)
    .sort((one, other) => one.start - other.start)
}
