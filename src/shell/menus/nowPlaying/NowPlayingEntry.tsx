// The entry for background audio in a television's menu.
import { Suspense } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'
import { usePerfFlag } from '../../../base/app/performance/performanceFlags'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { useAudioStore } from '../../../services/audio/audioStore'

export type NowPlayingEntryProps = { form: 'drawer' | 'left' } | { form: 'round'; iconSize: number; padding: number }

export const MiniPlayerButton = lazyComponent(() => import('./miniPlayerButtons'), 'MiniPlayerButton')

export function NowPlayingEntry(props: NowPlayingEntryProps) {
  const hasAudio = useAudioStore(state => state.type !== undefined)
  const isAllowed = usePerfFlag('backgroundAudio') && isTV()
  if (!hasAudio || !isAllowed) return null
  return (
    <ErrorBoundary level="overlay">
      <Suspense>
        <MiniPlayerButton {...props} />
      </Suspense>
    </ErrorBoundary>
  )
}
