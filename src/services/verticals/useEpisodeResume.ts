// The episode and the position at which a cell starts.
import { useLayoutEffect } from 'react'
import { WATCHED_THRESHOLD } from '../../base/app/constants'
import type { WatchingEntry } from '../../base/schemas/watchings'
import { lastChild } from '../content/playback/watchingEntries'
import { watchingStatus } from '../profiles/lists/watchings'
import { buildEpisodeProgressMap, computeProgressFraction, getEpisodeNumber } from './episodes'
import type { ReelEpisode, ReelsFeedItem } from './reel'
import { verticalReelsStore } from './reelsStore'

/** An episode that was left so close to its end starts from the beginning. */
const RESUME_END_MARGIN_S = 1

type Resume = { episode: ReelEpisode | undefined; position: number }

type Cell = Pick<ReelsFeedItem, 'container' | 'episodes'>

const numberIn = ({ container }: Cell, episode: ReelEpisode) => Number(getEpisodeNumber(container, episode))

/** `chosen`: the id of an episode, which the cell may no longer have. */
export function findResumePoint(cell: Cell, entry: WatchingEntry | undefined, chosen?: string): Resume {
  const progress = buildEpisodeProgressMap(entry)
  const episode = cell.episodes.find(({ _id }) => _id === chosen) ?? episodeToResume(cell, entry, progress)
  const { position = 0, duration = 0 } = (episode && progress.get(numberIn(cell, episode))) ?? {}
  return { episode, position: position < duration - RESUME_END_MARGIN_S ? position : 0 }
}

function episodeToResume(
  cell: Cell,
  entry: WatchingEntry | undefined,
  progress: ReturnType<typeof buildEpisodeProgressMap>,
): ReelEpisode | undefined {
  const latest = Number(lastChild(entry)?.childIndex)
  const { episodes } = cell
  const index = episodes.findIndex(episode => numberIn(cell, episode) === latest)
  const isWatched = (episode: ReelEpisode) =>
    computeProgressFraction(progress.get(numberIn(cell, episode))) >= WATCHED_THRESHOLD
  const following = index < 0 ? undefined : episodes.slice(index).find(episode => !isWatched(episode))
  return following ?? episodes[0]
}

/** Also returns the episode for cells that aren't active, which may preload it. */
export function useEpisodeResume({ item, isActive }: { item: ReelsFeedItem; isActive: boolean }): Resume {
  const { container, key } = item
  const chosen = verticalReelsStore(state => state.episodeByCell.get(key))
  const resume = findResumePoint(item, watchingStatus({ _id: container._id, _contentType: 'Verticals' }), chosen)
  const id = resume.episode?._id
  useLayoutEffect(() => {
    if (isActive && id !== undefined && id !== chosen) verticalReelsStore.getState().setEpisode(key, id)
  }, [isActive, id, chosen, key])
  return resume
}
