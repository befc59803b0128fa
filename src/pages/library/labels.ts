import { getTranslation } from '../../base/app/texts/texts'
import type { Section } from './sections'

export const sectionLabel = (section: Section): string =>
  getTranslation(section === 'playlists' ? 'my_playlists' : section)

/** The label of a content type, a playlist kind or a screen. */
export const typeLabel = (type: string): string =>
  getTranslation(type === 'audio' || type === 'video' ? `${type}_playlist` : type)

export const goToTypeLabel = (type: string): string => `${getTranslation('go_to')} ${typeLabel(type)}`
