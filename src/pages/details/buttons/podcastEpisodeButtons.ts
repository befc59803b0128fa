// The buttons of a podcast episode's page.

import type { WatchingEntry } from '../../../base/schemas/watchings'
import { findChild } from '../../../services/content/playback/watchingEntries'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { resumePosition } from '../../../services/player/titles/titleProgress'
import type { ButtonInputs, DetailsButtons } from './entry'
import {
  getBackButton,
  getFavoriteButton,
  getPlaylistButton,
  getTrailerButtons,
  offeredButtons,
  primaryButton,
  trailerUrlOf,
} from './sharedButtons'

export type PodcastShow = { _id: string; watching: WatchingEntry | undefined }

/** `item` is the episode. */
export function getPodcastEpisodeButtons(item: DetailsItem, show: PodcastShow, inputs: ButtonInputs): DetailsButtons {
  const key = resumePosition(findChild(show.watching, item._id)) > 0 ? 'continue' : 'play'
  return {
    primary: [primaryButton(key, key, () => inputs.handlers.onPressPlay?.(item))],
    secondary: offeredButtons(
      getBackButton(inputs.handlers),
      ...getTrailerButtons(item, inputs, trailerUrlOf(item)),
      getFavoriteButton(inputs),
      getPlaylistButton(inputs, { type: 'Podcasts', id: show._id, subId: item._id }),
    ),
  }
}
