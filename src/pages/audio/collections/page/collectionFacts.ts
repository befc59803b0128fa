import { CONTENT_TYPE_CONFIG, type ContentTypeConfig } from '../../../../base/app/items/contentTypes'
import { displayItemNumber, shouldShowItemNumbers } from '../../../../base/app/items/itemNumbers'
import { findByLanguage } from '../../../../base/app/texts/findByLanguage'
import { getTranslation } from '../../../../base/app/texts/texts'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import type { CollectionUnit } from '../options/rowOptions'
import { buildPodcastMeta, getAudioArtistLink } from '../rows/rowTexts'

/** The collection's songs, episodes, chapters or entries, in its own order. */
export function getAudioUnits(collection: ContentItem): readonly CollectionUnit[] | undefined {
  const config: ContentTypeConfig | undefined = CONTENT_TYPE_CONFIG[collection._contentType]
  return config?.audioType && config.unitsKey && collection[config.unitsKey]
}

/** The numbers by unit id, or an empty map if units of this type are shown without numbers. */
export const unitNumbers = (type: string, units: readonly CollectionUnit[]): ReadonlyMap<string, number | string> =>
  new Map(
    shouldShowItemNumbers(type) ? units.map(({ _id, number }, index) => [_id, displayItemNumber(number, index)]) : [],
  )

function creditsOf({ kind, items = [] }: ContentItem): string[] {
  const names = new Set(items.flatMap(({ people = [] }) => people))
  const label = kind === 'songs' ? 'playlist_artists' : 'playlist_hosts'
  return names.size > 0 ? [`${getTranslation(label)}: ${[...names].join(', ')}`] : []
}

/** `includeCreator` is for layouts that don't show the creator separately. */
export function collectionMeta(collection: ContentItem, { includeCreator = false } = {}): string {
  const { _contentType: type, language } = collection
  const creator = includeCreator && getAudioArtistLink(collection)?.person.name
  const parts =
    type === 'Podcasts'
      ? buildPodcastMeta(collection, { includeCreator })
      : type === 'Playlists'
        ? creditsOf(collection)
        : [creator, type === 'Audiobooks' && language]
  return parts.filter(Boolean).join(' | ')
}

/** An empty text if the collection has no description in that language. */
export const descriptionIn = (language: string | undefined, { translations }: ContentItem): string =>
  findByLanguage(translations, language)?.t ?? ''
