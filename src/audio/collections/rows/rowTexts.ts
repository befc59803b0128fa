// What rows and page headers say about a song, an episode or a collection.
import type { ContentItem } from '../../../schemas/contentItem'
import { buildCardMeta } from '../../../tiles/podcastCard/cardModel'
import { buildMetaLine } from '../../../tiles/texts/metaLine'
import type { AudioListItem } from '../list/audioList'

/** "Mar 5 · 45m", after the text of the field that the kind of collection names. */
export function buildAudioRowMeta(item: AudioListItem, subtitleField?: string): string {
  const subtitle = subtitleField ? (item as Record<string, unknown>)[subtitleField] : undefined
  return buildMetaLine([String(subtitle ?? ''), buildCardMeta(item.release_date, item.duration)])
}

type Spoken = Pick<ContentItem, 'creator' | 'release_period' | 'language'>

export const buildPodcastMeta = (podcast: Spoken, { includeCreator = false } = {}): string[] =>
  [includeCreator && podcast.creator, podcast.release_period, podcast.language].filter(
    part => typeof part === 'string' && part !== '',
  ) as string[]

type ArtistLink = { person: { _id: ''; name: string; image: '' }; source: 'artists' | 'hosts' | 'authors' }

/** Whoever a collection is by, and the kind of their page. */
export function getAudioArtistLink(collection: ContentItem): ArtistLink | null {
  const { _contentType: type, artist, creator, author } = collection
  const link = (name: string | undefined, source: ArtistLink['source']): ArtistLink | null =>
    name ? { person: { _id: '', name, image: '' }, source } : null
  if (type === 'Albums') return link(artist, 'artists')
  if (type === 'Podcasts') return link(creator, 'hosts')
  return type === 'Audiobooks' ? link(author, 'authors') : null
}
