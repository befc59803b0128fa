// With which episode a cell begins, and where in it. Both follow from what the profile has watched.
import { useLayoutEffect, useState } from 'react'
import { WATCHED_THRESHOLD } from '../../app/constants'
import { lastChild } from '../../content/playback/watchingEntries'
import { watchingStatus } from '../../profiles/service/lists/watchings'
import type { WatchingEntry } from '../../schemas/watchings'
import { buildEpisodeProgressMap, computeProgressFraction, getEpisodeNumber } from './episodes'
import type { ReelEpisode, ReelsFeedItem } from './reel'
import { verticalReelsStore } from './reelsStore'

/** An episode that was left so close to its end starts anew. */
const RESUME_END_MARGIN_S = 1

type Resume = {
  /** Places in the cell's episodes. */
  initialEpisodeIndex: number
  initialPosition: number
}

type Cell = Pick<ReelsFeedItem, 'container' | 'episodes'>

const numberIn = ({ container }: Cell, episode: ReelEpisode) => Number(getEpisodeNumber(container, episode))

/** Episodes are known by their number: without a connection the list is shorter. */
export function resumeOf(cell: Cell, entry: WatchingEntry | undefined, chosen?: number): Resume {
  const progress = buildEpisodeProgressMap(entry)
  const initialEpisodeIndex = chosen ?? episodeToResume(cell, entry, progress)
  const episode = cell.episodes[initialEpisodeIndex]
  const { position = 0, duration = 0 } = (episode && progress.get(numberIn(cell, episode))) ?? {}
  return { initialEpisodeIndex, initialPosition: position < duration - RESUME_END_MARGIN_S ? position : 0 }
}

/** The last one played, or the first after it that wasn't watched to its end. */
function episodeToResume(
  cell: Cell,
  entry: WatchingEntry | undefined,
  progress: ReturnType<typeof buildEpisodeProgressMap>,
): number {
  const latest = Number(lastChild(entry)?.childIndex)
  const { episodes } = cell
  const index = episodes.findIndex(episode => numberIn(cell, episode) === latest)
  const isWatched = (episode: ReelEpisode) =>
    computeProgressFraction(progress.get(numberIn(cell, episode))) >= WATCHED_THRESHOLD
  const following = index < 0 ? -1 : episodes.findIndex((episode, place) => place >= index && !isWatched(episode))
  return Math.max(following, 0)
}

/** Answers again only when something else than the profile's progress has changed: the place in a playing reel stays. */
function createMemory() {
  let last: { inputs: unknown[]; answer: Resume } | undefined
  return (inputs: unknown[], work: () => Resume): Resume => {
    if (!last?.inputs.every((input, index) => input === inputs[index])) last = { inputs, answer: work() }
    return last.answer
  }
}

/** A cell that isn't active yet hears which episode it will begin with, so that it can load that one. */
export function useEpisodeResume({ item, isActive }: { item: ReelsFeedItem; isActive: boolean }): Resume {
  const { container, episodes, key } = item
  const [remember] = useState(createMemory)
  const chosen = verticalReelsStore(state => state.episodeIndexByCell.get(key))
  const resume = remember([container._id, episodes, chosen ?? isActive], () =>
    resumeOf(item, watchingStatus({ _id: container._id, _contentType: 'Verticals' }), chosen),
  )
  const { initialEpisodeIndex } = resume
  const isUndecided = isActive && chosen === undefined && episodes.length > 0
  useLayoutEffect(() => {
    if (isUndecided) verticalReelsStore.getState().setEpisodeIndex(key, initialEpisodeIndex)
  }, [isUndecided, key, initialEpisodeIndex])
  return resume
}
