// Gives a page its trailer, and says when that may run.
import { createContext, type ReactNode, useCallback, useContext, useEffect, useRef, useState } from 'react'
import { isTablet } from '../../app/device/platform'
import { checkAgeRating } from '../../app/items/ageRating'
import { useOrientation } from '../../app/layout/windowDimensions'
import { usePerfFlag } from '../../app/performance/performanceFlags'
import { pausePerformanceWatch } from '../../app/routes/navigation'
import { useFocusEffect } from '../../app/routes/page'
import { deviceStore } from '../../app/stores/deviceStore'
import { usePerformanceStore } from '../../app/stores/performanceStore'
import { uiStore } from '../../app/stores/uiStore'
import { useTVRemoteHandler } from '../../focus/moving/remote'
import { onAppState } from '../../host/appState'
import { resolveTrailerSource, type Streams } from '../../player/service/addresses/platformStream'
import { useTrailerConfig } from '../core/trailerConfig'
import type { DetailsItem } from '../service/detailsItem'
import { createTrailerKeys } from './trailerKeys'
import { createTrailerSession, type TrailerSession } from './trailerSession'

type Inputs = {
  /** Missing until it has loaded. */
  data: DetailsItem | undefined
  screenName: string
  /** Off: the trailer plays only when it is asked for. */
  canShowTrailer?: boolean
}

const TrailerContext = createContext<TrailerSession | undefined>(undefined)

export function TrailerProvider({ children, ...inputs }: Inputs & { children: ReactNode }) {
  return <TrailerContext value={useTrailer(inputs)}>{children}</TrailerContext>
}

/** It stays the same: who draws something of the trailer asks its `store`. */
export function useTrailerContext(): TrailerSession {
  const run = useContext(TrailerContext)
  if (!run) throw new Error('useTrailerContext must be used within TrailerProvider')
  return run
}

/** Such a page has no room for a wide picture: its trailer opens in a player. */
export const useIsPortraitTablet = () => useOrientation() === 'portrait' && isTablet()

function useTrailer({ data, screenName, canShowTrailer = true }: Inputs): TrailerSession {
  const source = resolveTrailerSource(data?.streams as Streams | undefined)
  const title = useRef({ source, contentType: screenName })
  title.current = { source, contentType: screenName }
  const [run] = useState(() => createTrailerSession(() => title.current))

  const { autoplay, delayMs } = useTrailerConfig()
  const isAffordable = usePerfFlag('detailTrailerAutoplay')
  const isUpright = useIsPortraitTablet()
  const [openedOnline] = useState(() => deviceStore.getState().isConnectedToNetwork)
  const isFree = data !== undefined && !checkAgeRating({ item: data, fromDetails: true })
  const mayPreview =
    Boolean(source) && canShowTrailer && autoplay && isAffordable && openedOnline && isFree && !isUpright
  useFocusEffect(useCallback(() => (mayPreview ? run.allowPreview(delayMs) : undefined), [run, mayPreview, delayMs]))

  const emergencyEpoch = usePerformanceStore(state => state.emergencyEpoch)
  // biome-ignore lint/correctness/useExhaustiveDependencies: an emergency ends the run, as a page that is covered does
  useFocusEffect(useCallback(() => run.onTrailerEnd, [run, emergencyEpoch]))
  // Turning ends what plays behind a page. A page without previews gives its trailer the whole screen, however it is held.
  useEffect(() => {
    if (!canShowTrailer) return
    if (!isUpright) return run.onTrailerEnd
    // Turned back, the page previews once it has been scrolled to its top.
    run.store.setState({ isScrolledAway: true })
  }, [run, canShowTrailer, isUpright])
  useEffect(() => onAppState(run.onAppState), [run])

  useFullTrailer(run)
  return run
}

/** While the whole trailer plays it has the screen, the sound and the keys to itself. */
function useFullTrailer(run: TrailerSession): void {
  const isWatched = run.store(state => state.watchTrailer)
  const [keys] = useState(() => createTrailerKeys(run))
  useTVRemoteHandler(keys.onKey)
  useEffect(() => {
    if (!isWatched) return
    takeScreen(true)
    return () => {
      keys.stopLongSeek()
      pausePerformanceWatch()
      takeScreen(false)
    }
  }, [isWatched, keys])
}

const takeScreen = (isTaken: boolean) => uiStore.setState({ hideNavbar: isTaken, disableScroll: isTaken })
