// The contents of the panel with the episodes of a podcast or a feed.
import { shouldShowItemNumbers } from '../../../base/app/items/itemNumbers'
import { getTranslation } from '../../../base/app/texts/texts'
import { unitId } from '../../../services/audio/typeConfig'
import type { AudioContentState, AudioUnit } from '../../../services/audio/types'
import { sortEpisodesNewestFirst } from '../../../services/content/adapters/audio/subItems'
import { type AudioImageRequest, resolveAudioImage } from '../../../services/content/catalogue/audioImages'
import { downloadKeyForItem } from '../../../services/downloads/cachedItems'
import { getDescription } from './episodeFacts'

export type PanelEpisode = {
  id: string
  /** The id under which the episode's progress is stored, by default `id`. */
  progressId?: string
  title: string
  description: string
  duration?: string
  image: string
  imageShape?: 'square' | 'widescreen' | 'poster'
  isLatest?: boolean
  /** The key under which the episode is downloaded. */
  itemId?: string
}

export type EpisodePanel = { aboutKey: string; description: string; items: PanelEpisode[] }

function podcastTitle({ name, number }: AudioUnit): string {
  if (!name) return number ? `${getTranslation('episode')} ${number}` : ''
  return number && shouldShowItemNumbers('Podcasts') ? `${number}. ${name}` : name
}

const resolveEpisodeImage = (type: string, collection: AudioContentState['item'], item: object, width: number) =>
  resolveAudioImage({
    type,
    context: 'next-episode',
    collection,
    item: item as AudioImageRequest['item'],
    width,
    preserveAspect: true,
  })

export function podcastPanel({ item, subItems = [] }: AudioContentState, imageWidth: number): EpisodePanel {
  const latestId = sortEpisodesNewestFirst(item?.episodes)?.[0]?._id
  const items = subItems.map(episode => {
    const { _id: id = '', duration } = episode
    const { uri: image, nativeShape: imageShape } = resolveEpisodeImage('Podcasts', item, episode, imageWidth)
    const itemId = downloadKeyForItem({ _id: id, ...episode })
    const texts = { title: podcastTitle(episode), description: getDescription(episode) }
    return { id, ...texts, duration, image, imageShape, isLatest: id === latestId, itemId }
  })
  return { aboutKey: 'about_podcast', description: getDescription(item), items }
}

type FeedEntry = AudioUnit & { description?: string; thumbnail?: string }

export function feedPanel({ item, subItems = [], parsedFeed }: AudioContentState, imageWidth: number): EpisodePanel {
  const items = (subItems as readonly FeedEntry[]).map((entry, index) => ({
    id: unitId(entry) ?? '',
    progressId: entry.uid,
    title: entry.title || `${getTranslation('episode')} ${index + 1}`,
    description: entry.description?.trim() ?? '',
    duration: entry.duration,
    image: resolveEpisodeImage('RSSFeeds', item, { thumbnail: entry.thumbnail }, imageWidth).uri,
  }))
  return { aboutKey: 'about', description: parsedFeed?.description ?? '', items }
}
