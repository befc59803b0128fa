// Button handlers and preview state for a page inside a `TrailerProvider`.
import { useMemo } from 'react'
import { buttonHandlersOf } from '../buttons/handlers'
import type { DetailsActionHandlers } from '../core/actions'
import type { DetailsStyling } from '../rows/rowProps'
import { useIsPortraitTablet, useTrailerContext } from './TrailerProvider'

export function useTrailerButtons(actions: DetailsActionHandlers, styling: DetailsStyling) {
  const trailer = useTrailerContext()
  const isPortraitTablet = useIsPortraitTablet()
  const isPlaying = trailer.store(state => state.isTrailerActuallyPlaying)
  const isMuted = trailer.store(state => state.isMuted)
  const handlers = useMemo(
    () => buttonHandlersOf(actions, styling, isPortraitTablet ? undefined : trailer.onPressTrailer),
    [actions, styling, isPortraitTablet, trailer],
  )
  const preview = useMemo(
    () => (isPlaying ? { isMuted, toggleAudio: trailer.toggleAudio } : undefined),
    [isPlaying, isMuted, trailer],
  )
  return { handlers, preview }
}
