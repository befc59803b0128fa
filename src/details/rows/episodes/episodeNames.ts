// What episodes are called on a series' page.
import { displayItemNumber, shouldShowItemNumbers } from '../../../app/items/itemNumbers'

type Numbered = { number?: number | string | null }

/** `seasonIndex` counts in the series' full list. */
export type EpisodeRef = {
  season: Numbered
  seasonIndex: number
  episode: Numbered & { name?: string }
  episodeIndex: number
}

/** "S2 E5" */
export const episodeCode = ({ season, seasonIndex, episode, episodeIndex }: EpisodeRef) =>
  `S${displayItemNumber(season.number, seasonIndex)} E${displayItemNumber(episode.number, episodeIndex)}`

/** "S2 E5 - The Ferry", or the name alone where the operator shows no numbers. */
export const episodeHeading = (place: EpisodeRef) =>
  [shouldShowItemNumbers('Series') && episodeCode(place), place.episode.name].filter(Boolean).join(' - ')
