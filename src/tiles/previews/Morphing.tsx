// A poster that unfolds into a wide card once the focus rests on it. A film then plays its trailer there.
import { Suspense, useEffect, useEffectEvent, useRef, useState } from 'react'
import { MORPH_DELAY_MS } from '../../app/constants'
import { isHandheld } from '../../app/device/platform'
import { lazyComponent } from '../../app/lazyCode/lazyComponent'
import { getPerfFlags } from '../../app/performance/performanceFlags'
import { performanceStore } from '../../app/stores/performanceStore'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { getCurrentTarget } from '../../focus/focus'
import { View } from '../../focus/primitives'
import type { ContentItem } from '../../schemas/contentItem'
import { RecordingStatusBadge } from '../layers/RecordingBadge'
import { TileOverlays } from '../layers/TileOverlays'
import { TilePicture } from '../layers/TilePicture'
import { TileBox } from '../TileBox'
import type { TileProps } from '../tileProps'
import { useTile } from '../useTile'
import { loadPreviewSources } from './lazyPreviews'
import { resolveMorphingTrailerBehavior } from './previewTiming'
import { backdropOf } from './unfoldedSize'
import { useTilePreview, withPreviewOnFocus } from './useTilePreview'

const UnfoldedCard = lazyComponent(() => import('./UnfoldedCard'), 'UnfoldedCard')

/** The card is asked for ahead, but not for the posters that a held key passes. */
const PREFETCH_MS = 150

function prefetch(src: string): void {
  if (!src) return
  Object.assign(new Image(), { src })
  UnfoldedCard.preload()
}

const ABOVE_NEIGHBOURS = { zIndex: 2 }

export function Morphing(props: TileProps) {
  const tile = { ...useTile(props), itemStyle: null }
  const { item, styling, look, recordingStatus, screenName } = tile
  const [stage, setStage] = useState<'poster' | 'loading' | 'open'>('poster')
  const timers = useRef<ReturnType<typeof setTimeout>[]>([])
  // Setting a state to what it is may still draw the tile, and that for every key.
  const hasCard = useRef(false)
  const { preview, start, stop } = useTilePreview(item._id, fold)

  function fold() {
    for (const timer of timers.current.splice(0)) clearTimeout(timer)
    if (hasCard.current) setStage('poster')
    hasCard.current = false
  }
  function loadCard() {
    hasCard.current = true
    setStage('loading')
  }
  function end() {
    stop()
    fold()
  }
  function begin() {
    end()
    if (isHandheld() || !getPerfFlags().tileMorphing) return
    timers.current = [setTimeout(() => prefetch(backdropOf(tile)), PREFETCH_MS), setTimeout(loadCard, MORPH_DELAY_MS)]
  }
  function open() {
    if (!hasCard.current || stage !== 'loading' || !getPerfFlags().tileMorphing) return
    setStage('open')
    start(resolveMorphingTrailerBehavior(styling.trailer), async () =>
      (await loadPreviewSources()).resolveMoviePreviewSource(item as ContentItem),
    )
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: a cell that gets another item is a poster again
  useEffect(() => fold, [item._id])
  // A device in distress folds the card, also one in which nothing plays.
  const onEmergency = useEffectEvent(end)
  useEffect(() => {
    if (stage === 'poster') return
    return performanceStore.subscribe((now, before) => now.emergencyEpoch > before.emergencyEpoch && onEmergency())
  }, [stage])

  return (
    <View
      testID="morphing_view_container"
      style={stage === 'poster' ? look.column : [look.column, ABOVE_NEIGHBOURS]}
      {...usePointerStay(begin, end)}
    >
      <TileBox tile={withPreviewOnFocus(tile, begin, end)} look={look} leadsHero={false}>
        <TilePicture tile={tile} kind="Rectangle" keepsPlaceholder imageTestID="morphing_poster_image_element">
          <TileOverlays tile={tile} listType="Morphing" testIDPrefix={`morphing_${screenName}`} showProviderBar />
          {recordingStatus && <RecordingStatusBadge status={recordingStatus} testID="morphing_recording" />}
        </TilePicture>
        {stage !== 'poster' && (
          <ErrorBoundary place="overlay">
            <Suspense>
              <UnfoldedCard
                tile={tile}
                isOpen={stage === 'open'}
                video={preview === 'locked' ? undefined : preview}
                onBackdrop={open}
                onEnd={end}
              />
            </Suspense>
          </ErrorBoundary>
        )}
      </TileBox>
    </View>
  )
}

/** A pointer that leaves the tile folds it, though the focus stays. One that rests while the row glides doesn't count. */
function usePointerStay(begin: () => void, end: () => void) {
  const pointer = useRef<'inside' | 'left'>(undefined)
  return {
    onMouseMove({ currentTarget }: { currentTarget: HTMLElement }) {
      const returns = pointer.current === 'left' && currentTarget.contains(getCurrentTarget()?.element ?? null)
      pointer.current = 'inside'
      if (returns) begin()
    },
    onMouseLeave() {
      if (pointer.current !== 'inside') return
      pointer.current = 'left'
      end()
    },
  }
}
