// Provides the trailer of a page, and decides when it may play behind the page.
import { createContext, type ReactNode, useCallback, useContext, useEffect, useRef, useState } from 'react'
import { isTablet } from '../../../base/app/device/platform'
import { checkAgeRating } from '../../../base/app/items/ageRating'
import { useOrientation } from '../../../base/app/layout/windowDimensions'
import { usePerfFlag } from '../../../base/app/performance/performanceFlags'
import { pausePerformanceWatch } from '../../../base/app/routes/navigation'
import { useFocusEffect } from '../../../base/app/routes/page'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { usePerformanceStore } from '../../../base/app/stores/performanceStore'
import { uiStore } from '../../../base/app/stores/uiStore'
import { onAppState } from '../../../base/host/appState'
import { useTVRemoteHandler } from '../../../kit/focus/moving/remote'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { resolveTrailerSource, type Streams } from '../../../services/player/addresses/platformStream'
import { useTrailerConfig } from '../core/trailerConfig'
import { createTrailerKeys } from './keys'
import { createTrailerSession, type TrailerSession } from './session'

type Inputs = {
  /** Missing while the title is loading, and in `TrailerPlayer`. */
  data: DetailsItem | undefined
  screenName: string
  /** If false, the page shows no preview. */
  canShowTrailer?: boolean
  isDialogOpen?: boolean
}

const TrailerContext = createContext<TrailerSession | undefined>(undefined)

export function TrailerProvider({ children, ...inputs }: Inputs & { children: ReactNode }) {
  return <TrailerContext value={useTrailer(inputs)}>{children}</TrailerContext>
}

/** The session stays the same object, so components must read its state from `store`. */
export function useTrailerContext(): TrailerSession {
  const trailer = useContext(TrailerContext)
  if (!trailer) throw new Error('useTrailerContext must be used within TrailerProvider')
  return trailer
}

/** Whether the device is a tablet in portrait, on which the page shows no preview. */
export const useIsPortraitTablet = () => useOrientation() === 'portrait' && isTablet()

function useTrailer({ data, screenName, canShowTrailer = true, isDialogOpen = false }: Inputs): TrailerSession {
  const source = resolveTrailerSource(data?.streams as Streams | undefined)
  const title = useRef({ source, contentType: screenName })
  title.current = { source, contentType: screenName }
  const [trailer] = useState(() => createTrailerSession(() => title.current))

  useEffect(() => trailer.setBehindDialog(isDialogOpen), [trailer, isDialogOpen])
  const { autoplay, delayMs } = useTrailerConfig()
  const isFastEnough = usePerfFlag('detailTrailerAutoplay')
  const isPortraitTablet = useIsPortraitTablet()
  const [openedOnline] = useState(() => deviceStore.getState().isConnectedToNetwork)
  const isUnlocked = data !== undefined && !checkAgeRating({ item: data, fromDetails: true })
  const mayPreview =
    Boolean(source) && canShowTrailer && autoplay && isFastEnough && openedOnline && isUnlocked && !isPortraitTablet
  useFocusEffect(
    useCallback(() => (mayPreview ? trailer.allowPreview(delayMs) : undefined), [trailer, mayPreview, delayMs]),
  )

  const emergencyEpoch = usePerformanceStore(state => state.emergencyEpoch)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new epoch means that the device is overloaded, which stops the trailer
  useFocusEffect(useCallback(() => trailer.onTrailerEnd, [trailer, emergencyEpoch]))
  // With `canShowTrailer`, rotating a tablet stops the trailer.
  useEffect(() => {
    if (!canShowTrailer) return
    if (!isPortraitTablet) return trailer.onTrailerEnd
    // This session then starts no preview until the page scrolls near its top.
    trailer.store.setState({ isScrolledAway: true })
  }, [trailer, canShowTrailer, isPortraitTablet])
  useEffect(() => onAppState(trailer.onAppState), [trailer])

  useFullTrailer(trailer)
  return trailer
}

/** While the full trailer plays, the menu is hidden, and the remote controls the trailer. */
function useFullTrailer(trailer: TrailerSession): void {
  const isFullTrailer = trailer.store(state => state.watchTrailer)
  const [keys] = useState(() => createTrailerKeys(trailer))
  useTVRemoteHandler(keys.onKey)
  useEffect(() => {
    if (!isFullTrailer) return
    takeScreen(true)
    return () => {
      keys.stopLongSeek()
      pausePerformanceWatch()
      takeScreen(false)
    }
  }, [isFullTrailer, keys])
}

const takeScreen = (isTaken: boolean) => uiStore.setState({ hideNavbar: isTaken, disableScroll: isTaken })
