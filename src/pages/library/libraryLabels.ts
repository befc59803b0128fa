import { getTranslation } from '../../app/texts/texts'
import type { Section } from './librarySections'

export const sectionLabel = (section: Section): string =>
  getTranslation(section === 'playlists' ? 'my_playlists' : section)

/** Of a content type, a kind of playlists or a screen. */
export const typeLabel = (type: string): string =>
  getTranslation(type === 'audio' || type === 'video' ? `${type}_playlist` : type)

export const goToTypeLabel = (type: string): string => `${getTranslation('go_to')} ${typeLabel(type)}`
