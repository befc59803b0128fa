// The texts with which rows and page headers describe a song, an episode or a collection.
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { buildCardMeta } from '../../../../elements/tiles/podcastCard/cardModel'
import { buildMetaLine } from '../../../../elements/tiles/texts/metaLine'
import type { AudioListItem } from '../list/audioList'

/** "Mar 5 · 45m", preceded by the text of the item's `subtitleField`. */
export function buildAudioRowMeta(item: AudioListItem, subtitleField?: string): string {
  const subtitle = subtitleField ? (item as Record<string, unknown>)[subtitleField] : undefined
  return buildMetaLine([String(subtitle ?? ''), buildCardMeta(item.release_date, item.duration)])
}

type PodcastMeta = Pick<ContentItem, 'creator' | 'release_period' | 'language'>

export const buildPodcastMeta = (podcast: PodcastMeta, { includeCreator = false } = {}): string[] =>
  [includeCreator && podcast.creator, podcast.release_period, podcast.language].filter(
    part => typeof part === 'string' && part !== '',
  ) as string[]

type ArtistLink = { person: { _id: ''; name: string; image: '' }; source: 'artists' | 'hosts' | 'authors' }

/** The creator of a collection, and the kind of page that shows this creator's works. */
export function getAudioArtistLink(collection: ContentItem): ArtistLink | null {
  const { _contentType: type, artist, creator, author } = collection
  const link = (name: string | undefined, source: ArtistLink['source']): ArtistLink | null =>
    name ? { person: { _id: '', name, image: '' }, source } : null
  if (type === 'Albums') return link(artist, 'artists')
  if (type === 'Podcasts') return link(creator, 'hosts')
  return type === 'Audiobooks' ? link(author, 'authors') : null
}
