// Which cells have an engine. The one in view always has; those that the viewer may see next load ahead.
import type { PlayerEngine } from '../../player/service/engine/engineAdapter'

/** Which way the viewer came. */
export type SwipeDirection = 'down' | 'up'

type Rule = (index: number, currentIndex: number, direction: SwipeDirection) => boolean

const AHEAD = 5

export const shouldPreload: Rule = (index, currentIndex, direction) => {
  const ahead = direction === 'down' ? index - currentIndex : currentIndex - index
  return ahead >= -1 && ahead <= AHEAD
}

/** For a device's own player, which has few decoders. */
export const shouldPreloadNarrow: Rule = (index, currentIndex, direction) => {
  const ahead = direction === 'down' ? index - currentIndex : currentIndex - index
  return ahead === 0 || ahead === 1
}

export const preloadRuleOf = (engine: PlayerEngine): Rule =>
  engine === 'rn-video' ? shouldPreloadNarrow : shouldPreload
