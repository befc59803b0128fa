// Opens and closes the mini player of televisions, whose code is loaded separately.
import { Suspense, useLayoutEffect, useSyncExternalStore } from 'react'
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'
import { Navigation } from '../../../base/app/routes/navigation'
import { uiStore, useUiStore } from '../../../base/app/stores/uiStore'
import { Overlay } from '../../../kit/focus/Overlay'
import { useAudioStore } from '../../../services/audio/audioStore'

const MiniPlayer = lazyComponent(() => import('./MiniPlayer'), 'MiniPlayer')

export const preloadMiniPlayer = MiniPlayer.preload
export const openMiniPlayer = (): void => uiStore.setState({ isTVMiniPlayerVisible: true })
const close = (): void => uiStore.setState({ isTVMiniPlayerVisible: false })

export function MiniPlayerHost() {
  const isOpen = useUiStore(state => state.isTVMiniPlayerVisible)
  const page = useSyncExternalStore(Navigation.subscribe, () => Navigation.getCurrentRoute()?.key)
  const hasAudio = useAudioStore(state => state.type !== undefined)
  // The mini player closes when the page changes, and when the audio stops.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useLayoutEffect(() => close, [page, hasAudio])
  if (!isOpen) return null
  return (
    <Overlay onError={close}>
      <Suspense>
        <MiniPlayer close={close} />
      </Suspense>
    </Overlay>
  )
}
