// Opens and closes the television's mini player, whose code isn't part of the start.
import { Suspense } from 'react'
import { lazyComponent } from '../../app/lazyCode/lazyComponent'
import { uiStore, useUiStore } from '../../app/stores/uiStore'
import { Overlay } from '../../focus/Overlay'

const MiniPlayer = lazyComponent(() => import('./MiniPlayer'), 'MiniPlayer')

/**
 * Fetches the code ahead, so that the first opening needn't wait for it.
 */
export const preloadMiniPlayer = MiniPlayer.preload
export const openMiniPlayer = (): void => uiStore.setState({ isTVMiniPlayerVisible: true })
const close = (): void => uiStore.setState({ isTVMiniPlayerVisible: false })

/**
 * While the flag is false nothing is rendered, so the player's code isn't requested from here.
 * `close` also serves as `onError`: it clears the flag, which unmounts everything.
 */
export function MiniPlayerHost() {
  if (!useUiStore(state => state.isTVMiniPlayerVisible)) return null
  return (
    <Overlay onError={close}>
      <Suspense>
        <MiniPlayer close={close} />
      </Suspense>
    </Overlay>
  )
}
