// Which buttons the page of a podcast's episode offers. Favourite and progress are kept with the show.
import { findChild } from '../../content/playback/watchingEntries'
import { watchedPercentage } from '../../profiles/service/lists/watchings'
import type { WatchingEntry } from '../../schemas/watchings'
import type { DetailsItem } from '../service/detailsItem'
import type { ButtonInputs, DetailsButtons } from './buttonEntry'
import {
  getBackButton,
  getFavoriteButton,
  getPlaylistButton,
  getTrailerButtons,
  offered,
  primaryButton,
  trailerOf,
} from './sharedButtons'

/**
 * The entry in `watching` belongs to the whole show. The episode's own progress is found inside it
 * by the episode's id, and the playlist target likewise names the show with the episode as
 * `subId`.
 */
export type Show = { _id: string; watching: WatchingEntry | undefined }

/** `item` is the episode. */
export function getPodcastEpisodeButtons(item: DetailsItem, show: Show, inputs: ButtonInputs): DetailsButtons {
  // Only a share strictly between 0 and 100 counts as begun: 40 gives 'continue', while 0 and 100
  // both give 'play'. Either way the press calls `onPressPlay` with the episode.
  const percent = watchedPercentage(findChild(show.watching, item._id))
  const key = percent > 0 && percent < 100 ? 'continue' : 'play'
  return {
    primary: [primaryButton(key, key, () => inputs.handlers.onPressPlay?.(item))],
    secondary: offered(
      getBackButton(inputs.handlers),
      ...getTrailerButtons(item, inputs, trailerOf(item)),
      getFavoriteButton(inputs),
      getPlaylistButton(inputs, { type: 'Podcasts', id: show._id, subId: item._id }),
    ),
  }
}
