import { isLiveType } from '../../../../base/app/items/contentTypes'
import { usePlayerStore } from '../../../../base/app/stores/playerStore'
import { useProgressStyles } from '../../../../kit/styles/elementStyles'
import { programSpanOf } from '../../../../services/player/titles/videoTitle'
import type { PlayerLayoutProps } from '../layoutProps'
import { getLiveScrubberProps, getScrubberTheme, getVodScrubberProps } from './range'

/** Returns `undefined` when the player shows no seek bar, such as during an ad. */
export function useScrubberProps(layout: PlayerLayoutProps) {
  const { title, styling, playerHandle, isStopped, onScrubberDrag, resetControlsTimeout } = layout
  const adsPlaying = usePlayerStore(state => state.adsPlaying)
  const duration = usePlayerStore(state => state.duration)
  const colors = useProgressStyles({ overrides: styling.override?.progress })
  const span = programSpanOf(title?.program)
  if (!title || adsPlaying || isStopped || (!span && isLiveType(title.type))) return undefined
  return {
    ...(span ? getLiveScrubberProps(span) : getVodScrubberProps(duration)),
    ...getScrubberTheme(colors),
    playerHandle,
    onSlidingComplete: onScrubberDrag,
    resetControlsTimeout,
  }
}
