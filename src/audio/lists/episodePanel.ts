// What the panel of a podcast's or a feed's episodes holds.
import { shouldShowItemNumbers } from '../../app/items/itemNumbers'
import { getTranslation } from '../../app/texts/texts'
import { sortEpisodesNewestFirst } from '../../content/adapters/audio/subItems'
import { type AudioImageRequest, resolveAudioImage } from '../../content/catalogue/audioImages'
import { downloadKeyForItem } from '../../downloads/service/cachedItems'
import { sanitizeString } from '../../feeds/service/sanitizeString'
import type { AudioContentState, AudioUnit } from '../service/audioTypes'
import { getDescription } from './episodeFacts'

export type PanelEpisode = {
  /** Empty for an entry of a feed that has none: it can't be chosen. */
  id: string
  title: string
  description: string
  duration?: string
  image: string
  /**
   * Known for podcasts only: entries of a feed carry no shape, no `isLatest` and no `itemId`.
   */
  imageShape?: 'square' | 'widescreen' | 'poster'
  isLatest?: boolean
  /** The key of its download, for what needs one to play offline. */
  itemId?: string
}

export type EpisodePanel = { aboutKey: string; description: string; items: PanelEpisode[] }

function podcastTitle({ name, number }: AudioUnit): string {
  // Episode 12 without a name becomes the word for episode and "12"; with neither name nor number
  // the title stays empty. A number of 0 counts as none.
  if (!name) return number ? `${getTranslation('episode')} ${number}` : ''
  return number && shouldShowItemNumbers('Podcasts') ? `${number}. ${name}` : name
}

/**
 * Only the width is asked for; the height is left to the picture, whose aspect is preserved.
 */
const picture = (type: string, collection: AudioContentState['item'], item: object, width: number) =>
  resolveAudioImage({
    type,
    context: 'next-episode',
    collection,
    item: item as AudioImageRequest['item'],
    width,
    preserveAspect: true,
  })

export function podcastPanel({ item, subItems = [] }: AudioContentState, imageWidth: number): EpisodePanel {
  // Sought among all episodes of the podcast, not in `subItems`, so the order of the panel doesn't
  // matter. If the newest isn't in the panel, no row is marked.
  const latestId = sortEpisodesNewestFirst(item?.episodes)?.[0]?._id
  const items = subItems.map(episode => {
    const { _id: id = '', duration } = episode
    const { uri: image, nativeShape: imageShape } = picture('Podcasts', item, episode, imageWidth)
    const itemId = downloadKeyForItem({ _id: id, ...episode })
    const texts = { title: podcastTitle(episode), description: getDescription(episode) }
    // Without any episodes `latestId` is undefined, which an empty `id` doesn't equal, so an
    // episode lacking its id isn't marked by mistake.
    return { id, ...texts, duration, image, imageShape, isLatest: id === latestId, itemId }
  })
  return { aboutKey: 'about_podcast', description: getDescription(item), items }
}

type FeedEntry = AudioUnit & { description?: string; thumbnail?: string }
/**
 * The texts are `unknown` because they come as the feed has them; `sanitizeString` makes a string
 * of them.
 */
export type ParsedFeed = { type?: string; feed?: { description?: unknown; subtitle?: unknown } }

export function feedPanel(state: AudioContentState, parsed: ParsedFeed | undefined, imageWidth: number): EpisodePanel {
  // RSS keeps the text about a feed in `description`, Atom in `subtitle`. Another type, or a feed
  // that isn't parsed yet, leaves nothing to show, while the entries are listed all the same.
  const about = parsed?.type === 'rss' ? parsed.feed?.description : parsed?.type === 'atom' && parsed.feed?.subtitle
  // The entries come from the state, not from `parsed`. One without a title is named by its place,
  // so the second gets the number 2, which changes if the order does.
  const items = ((state.subItems ?? []) as FeedEntry[]).map(({ uid, title, description, duration, thumbnail }, at) => ({
    id: uid ?? '',
    title: title || `${getTranslation('episode')} ${at + 1}`,
    description: description?.trim() ?? '',
    duration,
    image: picture('RSSFeeds', state.item, { thumbnail }, imageWidth).uri,
  }))
  return { aboutKey: 'about', description: sanitizeString(about), items }
}
