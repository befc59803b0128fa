// What the button row of a page with a trailer of its own is drawn with.
import { useMemo } from 'react'
import { buttonHandlersOf } from '../buttons/buttonHandlers'
import type { DetailsActionHandlers } from '../core/detailsActions'
import type { DetailsStyling } from '../rows/rowProps'
import { useIsPortraitTablet, useTrailerContext } from './TrailerProvider'

export function useTrailerButtons(actions: DetailsActionHandlers, styling: DetailsStyling) {
  const run = useTrailerContext()
  const isUpright = useIsPortraitTablet()
  const isPlaying = run.store(state => state.isTrailerActuallyPlaying)
  const isMuted = run.store(state => state.isMuted)
  // An upright tablet gets undefined in place of the trailer handler. The memo keeps the same
  // handlers until the actions, the styling, the orientation or the trailer context change.
  const handlers = useMemo(
    () => buttonHandlersOf(actions, styling, isUpright ? undefined : run.onPressTrailer),
    [actions, styling, isUpright, run],
  )
  // Undefined unless the store says that the trailer is actually playing. Muting yields a new
  // object, since isMuted is part of it.
  const preview = useMemo(
    () => (isPlaying ? { isMuted, toggleAudio: run.toggleAudio } : undefined),
    [isPlaying, isMuted, run],
  )
  return { handlers, preview }
}
