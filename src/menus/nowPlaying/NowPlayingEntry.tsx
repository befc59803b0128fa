// The place in a television's menu for the sound that plays in the background. Its code comes with the first sound.
import { Suspense } from 'react'
import { isTV } from '../../app/device/platform'
import { lazyComponent } from '../../app/lazyCode/lazyComponent'
import { usePerfFlag } from '../../app/performance/performanceFlags'
import { useAudioStore } from '../../audio/service/audioStore'
import { ErrorBoundary } from '../../focus/ErrorBoundary'

export type NowPlayingEntryProps = { form: 'drawer' | 'left' } | { form: 'round'; iconSize: number; padding: number }

export const MiniPlayerButton = lazyComponent(() => import('./miniPlayerButtons'), 'MiniPlayerButton')

export function NowPlayingEntry(props: NowPlayingEntryProps) {
  const hasAudio = useAudioStore(state => state.type !== undefined)
  const isAllowed = usePerfFlag('backgroundAudio') && isTV()
  if (!hasAudio || !isAllowed) return null
  return (
    <ErrorBoundary place="overlay">
      <Suspense>
        <MiniPlayerButton {...props} />
      </Suspense>
    </ErrorBoundary>
  )
}
