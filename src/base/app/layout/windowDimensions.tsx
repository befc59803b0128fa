// Hooks for the orientation and size of the layout.
import { type ReactNode, useEffect, useMemo } from 'react'
import { onFullScreenChange } from '../../host/window/windowSize'
import { isWeb } from '../device/platform'
import { useAppStore } from '../stores/appStore'
import { useDeviceStore } from '../stores/deviceStore'
import { textsVersionStore } from '../texts/texts'
import { FreezableProvider } from './freezableContext'
import { LayoutVersionContext, useLayoutVersion } from './layoutMemo'
import { applyWindowSize } from './layoutSize'
import { getOrientation, getRealHeight, getRealWidth } from './sizes'

export function useOrientation(): 'landscape' | 'portrait' {
  useLayoutVersion()
  return getOrientation()
}

export function useRealDimensions(): { width: number; height: number } {
  useLayoutVersion()
  const width = getRealWidth()
  const height = getRealHeight()
  return useMemo(() => ({ width, height }), [width, height])
}

export function LayoutVersionProvider({ children }: { children?: ReactNode }) {
  // A change to or from full screen skips the delay that other resizes may have.
  useEffect(() => (isWeb() ? onFullScreenChange(applyWindowSize) : undefined), [])
  const layoutEpoch = useDeviceStore(state => state.layoutEpoch)
  const version = textsVersionStore(state => state.version)
  const language = useAppStore(state => state.selectedLanguage)
  return (
    <FreezableProvider of={LayoutVersionContext} value={[layoutEpoch, version, language].join(' ')}>
      {children}
    </FreezableProvider>
  )
}
