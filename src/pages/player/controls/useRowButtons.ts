import { useLayoutEffect, useRef, useState } from 'react'
import { isPhone, isPWATablet, isTablet, isWeb } from '../../../base/app/device/platform'
import { useOrientation } from '../../../base/app/layout/windowDimensions'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { usePlayerStore } from '../../../base/app/stores/playerStore'
import { capabilities } from '../../../base/host/capabilities'
import { getCurrentFocus, msSinceAutoFocus, setFocus } from '../../../kit/focus/focus'
import { isSeekable } from '../../../services/player/titles/gates'
import { hasCastingButton } from './CastingButton'
import type { PlayerLayoutProps } from './layoutProps'
import { firstFocusButton, rowButtons } from './rowButtons'

export function useRowButtons(props: PlayerLayoutProps) {
  const { title } = props
  const isHandheld = isPhone() || isTablet()
  const isPortrait = useOrientation() === 'portrait'
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  const isDash = usePlayerStore(({ reportData }) =>
    /dash/i.test(String((reportData?.streamConfig as { type?: string } | undefined)?.type)),
  )
  const buttons = rowButtons({
    ...props,
    isTrailer: title?.isTrailer === true,
    isAdPlaying: usePlayerStore(state => state.adsPlaying),
    isSeekable: title !== undefined && isSeekable(title),
    isTabletPortrait: isTablet() && isPortrait,
    hasPrevious: props.onPrevious !== undefined,
    hasNext: props.onNext !== undefined,
    hasFavorite: useIsFeatureEnabled('favorites') && title !== undefined,
    // AirPlay can't play DASH streams.
    hasCasting: hasCastingButton() && (isWeb() || isOnline) && !(isDash && capabilities().casting === 'AirPlay'),
    hasFullScreen: isHandheld ? isPWATablet() : isWeb(),
    isOnline,
  })
  const [first] = useState(() => firstFocusButton([...buttons.controls, ...buttons.trailing], props.firstFocusKey))
  const hasPlay = buttons.controls.includes('playpause')
  const hadPlay = useRef(hasPlay)
  // Another button only has the preferred focus while there is no play button.
  useLayoutEffect(() => {
    const isNew = hasPlay && !hadPlay.current
    hadPlay.current = hasPlay
    const isStandIn = ['back', 'hide'].includes(getCurrentFocus() ?? '') && Number.isFinite(msSinceAutoFocus())
    if (isNew && isStandIn) setFocus('playpause')
  }, [hasPlay])
  return { ...buttons, first }
}
