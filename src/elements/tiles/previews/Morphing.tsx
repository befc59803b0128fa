// A poster that can unfold into a wide card with a video.
import { Suspense, useEffect, useEffectEvent, useRef, useState } from 'react'
import { MORPH_DELAY_MS } from '../../../base/app/constants'
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'
import { getPerfFlags } from '../../../base/app/performance/performanceFlags'
import { performanceStore } from '../../../base/app/stores/performanceStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { View } from '../../../kit/focus/primitives'
import { RecordingStatusBadge } from '../layers/RecordingBadge'
import { TileArtwork } from '../layers/TileArtwork'
import { TileOverlays } from '../layers/TileOverlays'
import type { TileProps } from '../props'
import { TileBox } from '../TileBox'
import { useTile } from '../useTile'
import { loadPreviewSources } from './lazyPreviews'
import { resolveMorphingTrailerBehavior } from './previewTiming'
import { useTileAttention } from './tileAttention'
import { backdropUrl } from './unfoldedSize'
import { useTilePreview } from './useTilePreview'

const UnfoldedCard = lazyComponent(() => import('./UnfoldedCard'), 'UnfoldedCard')

/** Delay before the card's code and image are preloaded. */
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
  // Lets `fold` leave the stage "poster" as it is: React may re-render even when a state is set to its current value.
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
    if (!getPerfFlags().tileMorphing) return
    timers.current = [setTimeout(() => prefetch(backdropUrl(tile)), PREFETCH_MS), setTimeout(loadCard, MORPH_DELAY_MS)]
  }
  function open() {
    if (!hasCard.current || stage !== 'loading' || !getPerfFlags().tileMorphing) return
    setStage('open')
    start(resolveMorphingTrailerBehavior(styling.trailer), async () =>
      (await loadPreviewSources()).resolveMoviePreviewSource(item as ContentItem),
    )
  }
  const attention = useTileAttention(tile, begin, end)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a reused cell shows the poster of its new item
  useEffect(() => fold, [item._id])
  // When the device is overloaded, the card folds.
  const onEmergency = useEffectEvent(end)
  useEffect(() => {
    if (stage === 'poster') return
    return performanceStore.subscribe((now, before) => now.emergencyEpoch > before.emergencyEpoch && onEmergency())
  }, [stage])

  return (
    <View testID="morphing_view_container" style={stage === 'poster' ? look.column : [look.column, ABOVE_NEIGHBOURS]}>
      <TileBox tile={{ ...tile, ...attention }} look={look} supportsHeroLink={false}>
        <TileArtwork tile={tile} kind="Rectangle" keepsPlaceholder imageTestID="morphing_poster_image_element">
          <TileOverlays tile={tile} listType="Morphing" testIDPrefix={`morphing_${screenName}`} showProviderBar />
          {recordingStatus && <RecordingStatusBadge status={recordingStatus} testID="morphing_recording" />}
        </TileArtwork>
        {stage !== 'poster' && (
          <ErrorBoundary level="overlay">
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
