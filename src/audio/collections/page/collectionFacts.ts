// What the page of a collection says about it.

import { CONTENT_TYPE_CONFIG, type ContentTypeConfig } from '../../../app/items/contentTypes'
import { displayItemNumber, shouldShowItemNumbers } from '../../../app/items/itemNumbers'
import { findByLanguage } from '../../../app/texts/findByLanguage'
import { getTranslation } from '../../../app/texts/texts'
import type { ContentItem } from '../../../schemas/contentItem'
import type { CollectionUnit } from '../options/rowOptions'
import { buildPodcastMeta, getAudioArtistLink } from '../rows/rowTexts'

/** Its songs, episodes, chapters or entries, in its own order. */
export function getAudioUnits(collection: ContentItem): readonly CollectionUnit[] | undefined {
  const config: ContentTypeConfig | undefined = CONTENT_TYPE_CONFIG[collection._contentType]
  return config?.audioType && config.unitsKey && collection[config.unitsKey]
}

/** By unit, whatever the search and the order; none where the operator shows no numbers. */
export const unitNumbers = (type: string, units: readonly CollectionUnit[]): ReadonlyMap<string, number | string> =>
  new Map(shouldShowItemNumbers(type) ? units.map(({ _id, number }, at) => [_id, displayItemNumber(number, at)]) : [])

function peopleOf({ kind, items = [] }: ContentItem): string[] {
  const names = new Set(items.flatMap(({ people = [] }) => people))
  const label = kind === 'songs' ? 'playlist_artists' : 'playlist_hosts'
  return names.size > 0 ? [`${getTranslation(label)}: ${[...names].join(', ')}`] : []
}

/** `includeCreator`: where no line of its own names who it is by. */
export function collectionMeta(collection: ContentItem, { includeCreator = false } = {}): string {
  const { _contentType: type, language } = collection
  const creator = includeCreator && getAudioArtistLink(collection)?.person.name
  const parts =
    type === 'Podcasts'
      ? buildPodcastMeta(collection, { includeCreator })
      : type === 'Playlists'
        ? peopleOf(collection)
        : [creator, type === 'Audiobooks' && language]
  return parts.filter(Boolean).join(' | ')
}

/** The text about it in the viewer's language only. */
export const descriptionIn = (language: string | undefined, { translations }: ContentItem): string =>
  findByLanguage(translations, language)?.t ?? ''
