import { displayItemNumber, shouldShowItemNumbers } from '../../../../base/app/items/itemNumbers'

type Numbered = { number?: number | string | null }

/** `seasonIndex` is an index in the series' `seasons`. */
export type EpisodeRef = {
  season: Numbered
  seasonIndex: number
  episode: Numbered & { name?: string }
  episodeIndex: number
}

/** "S2 E5" */
export const episodeCode = ({ season, seasonIndex, episode, episodeIndex }: EpisodeRef) =>
  `S${displayItemNumber(season.number, seasonIndex)} E${displayItemNumber(episode.number, episodeIndex)}`

/** "S2 E5 - The Ferry", or the name alone if the operator hides item numbers. */
export const episodeHeading = (episodeRef: EpisodeRef) =>
  [shouldShowItemNumbers('Series') && episodeCode(episodeRef), episodeRef.episode.name].filter(Boolean).join(' - ')
