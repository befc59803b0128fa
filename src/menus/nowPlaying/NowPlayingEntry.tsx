// The entry for background audio in a television's menu. Its code is loaded when audio first plays.
import { Suspense } from 'react'
import { isTV } from '../../app/device/platform'
import { lazyComponent } from '../../app/lazyCode/lazyComponent'
import { usePerfFlag } from '../../app/performance/performanceFlags'
import { useAudioStore } from '../../audio/service/audioStore'
import { ErrorBoundary } from '../../focus/ErrorBoundary'

/**
 * Only the round form takes its measures from the caller, and it must be given both.
 */
export type NowPlayingEntryProps = { form: 'drawer' | 'left' } | { form: 'round'; iconSize: number; padding: number }

export const MiniPlayerButton = lazyComponent(() => import('./miniPlayerButtons'), 'MiniPlayerButton')

/**
 * Returns null until there is audio, so the lazy button isn't rendered before that. The boundary
 * stands outside Suspense to catch a failed load as well.
 */
export function NowPlayingEntry(props: NowPlayingEntryProps) {
  const hasAudio = useAudioStore(state => state.type !== undefined)
  // The hook comes first: behind `isTV()` the `&&` could skip it, and hooks must run on every
  // render.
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
