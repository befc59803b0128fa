// The content of the card for the previous or next item.
import { getCorrectCategories } from '../../../../base/app/items/itemNames'
import { shouldShowItemNumbers } from '../../../../base/app/items/itemNumbers'
import { contentStore, getChannelBundles } from '../../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { neighbourOf, type Step } from '../../../../services/player/titles/neighbours'
import { playlistNeighbour, resolvePlaylistEntryInfo } from '../../../../services/player/titles/videoPlaylist'
import { isBroadcastType, type PlayableUnit, type VideoType } from '../../../../services/player/titles/videoTitle'
import { descriptionOf } from '../titleTexts'

type UnitWithImages = PlayableUnit & { images?: Partial<Record<'square' | 'widescreen' | 'background', string>> }

/**
 * Plain data for the card, so the component that draws it needn't know where the neighbour came
 * from.
 */
export type NeighbourCard = {
  /** The end of the text key of the card's header, after "previous" or "next". */
  suffix: '' | '_channel' | '_cam' | '_episode' | '_short' | '_lesson'
  image?: string
  imageType: string
  /** The number of a channel or camera. */
  number?: string
  title: string
  titleLines: number
  description: string
}

/**
 * Types that are missing here get an empty suffix, and so the plain "previous" or "next" header.
 */
const SUFFIXES: Partial<Record<VideoType, NeighbourCard['suffix']>> = {
  Channels: '_channel',
  CatchupTV: '_channel',
  Cams: '_cam',
  Series: '_episode',
  Shorts: '_short',
  Courses: '_lesson',
}

/** The previous or next episode, even if it can't play at the moment. */
function episodeAt(step: Step): PlayableUnit | undefined {
  const { item, seasons, subItems, subItemIndex, seasonCategoryIndex } = contentStore.getState().seriesNav
  // An index of -1 or one past the end gives undefined, which is the sign to look into the
  // adjacent season.
  const inSameSeason = subItems[subItemIndex + step]
  // Before the first or after the last season the list is empty, and so is the result.
  const adjacentSeasonEpisodes = (item?.seasons ?? seasons)[seasonCategoryIndex + step]?.episodes ?? []
  // Going forward takes the adjacent season's first episode, going back its last. From the first
  // episode of season 2, step -1 finds nothing at index -1 and takes the last one of season 1.
  return (inSameSeason ?? adjacentSeasonEpisodes.at(step > 0 ? 0 : -1)) as PlayableUnit | undefined
}

/**
 * Courses are looked up in the current list of lessons alone, so there is no neighbour beyond its
 * ends. Types other than series and courses leave the search to `neighbourOf`.
 */
function unitAt(type: VideoType, step: Step): UnitWithImages | undefined {
  if (type === 'Series') return episodeAt(step)
  if (type !== 'Courses') return neighbourOf(type, step)?.unit
  const { subItems, subItemIndex } = contentStore.getState().courseNav
  return subItems[subItemIndex + step] as PlayableUnit | undefined
}

/**
 * Lists the names of all bundles that contain the channel, matched by `_id` and joined with
 * commas. Bundles without a name are skipped, and a channel in no bundle gives an empty text.
 */
const categoriesOf = ({ _id }: PlayableUnit): string =>
  getCorrectCategories(getChannelBundles())
    .filter(({ items }) => (items as ContentItem[] | undefined)?.some(item => item._id === _id))
    .map(({ name }) => name)
    .filter(Boolean)
    .join(', ')

/**
 * A playlist is handled first because its neighbour comes from the list's order and not from the
 * type. Returns undefined when there is nothing in that direction, and the callers then draw no
 * card.
 */
export function neighbourCardOf(type: VideoType, isPlaylist: boolean, step: Step): NeighbourCard | undefined {
  if (isPlaylist) {
    const next = playlistNeighbour(step)
    if (!next) return undefined
    const { title, subtitle, image, type: imageType } = resolvePlaylistEntryInfo(next.entry)
    // The subtitle goes in front: "Show" and "Part 2" become "Show · Part 2".
    const name = subtitle ? `${subtitle} · ${title}` : title
    return { suffix: '', image, imageType, title: name, titleLines: 1, description: descriptionOf(next.unit) }
  }
  const unit = unitAt(type, step)
  if (!unit) return undefined
  const { name = '', images, number } = unit
  // Spread first into both results below, so a field that follows it, such as the numbered title,
  // replaces the shared one.
  const common = {
    suffix: SUFFIXES[type] ?? '',
    imageType: type === 'CatchupTV' ? 'Channels' : type,
    title: name,
    titleLines: type === 'Cams' || type === 'Shorts' ? 2 : 1,
  }
  if (isBroadcastType(type)) {
    const description = type === 'Cams' ? '' : categoriesOf(unit)
    // A missing number becomes an empty text, which the card leaves out, while 0 becomes "0" and
    // is shown.
    return { ...common, image: images?.square, number: String(number ?? ''), description }
  }
  // The comparisons let an episode numbered 0 keep its number, which a plain truth test would
  // drop. Number 2 and name "Part b" give "2. Part b".
  const hasNumber = type === 'Series' && shouldShowItemNumbers(type) && number != null && number !== ''
  return {
    ...common,
    image: type === 'Shorts' ? images?.background : images?.widescreen,
    title: hasNumber ? `${number}. ${name}` : name,
    description: descriptionOf(unit),
  }
}
