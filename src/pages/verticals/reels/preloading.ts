// Decides which cells have a player: the visible one, and some near it.
import type { PlayerEngine } from '../../../services/player/engine/engineAdapter'

/** The direction in the feed: "down" is towards later reels. */
export type FeedDirection = 'down' | 'up'

type Rule = (index: number, currentIndex: number, direction: FeedDirection) => boolean

const MAX_AHEAD = 5

export const shouldPreload: Rule = (index, currentIndex, direction) => {
  const ahead = direction === 'down' ? index - currentIndex : currentIndex - index
  return ahead >= -1 && ahead <= MAX_AHEAD
}

/** The rule for the engine `rn-video`: the visible cell and one ahead have a player. */
export const shouldPreloadNarrow: Rule = (index, currentIndex, direction) => {
  const ahead = direction === 'down' ? index - currentIndex : currentIndex - index
  return ahead === 0 || ahead === 1
}

export const preloadRuleOf = (engine: PlayerEngine): Rule =>
  engine === 'rn-video' ? shouldPreloadNarrow : shouldPreload
