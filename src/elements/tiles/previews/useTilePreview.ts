import { useEffect, useState } from 'react'
import { getPerfFlags } from '../../../base/app/performance/performanceFlags'
import { appState } from '../../../base/host/appState'
import { claimPreview, mayAutoplay } from '../../../services/player/previews/exclusivePreview'
import type { PreviewSource } from './previewSource'
import type { PreviewTiming } from './previewTiming'
import { runPreview, type TilePreview } from './runPreview'

/** Starts and stops a tile's preview. A tile that loses the focus before its preview is found isn't re-rendered. */
export function useTilePreview(itemId: string, onInterrupted?: () => void) {
  const [preview, setPreview] = useState<TilePreview>()
  const [controls] = useState(() => {
    let endPreview: (() => void) | undefined
    let release: (() => void) | undefined

    function stop() {
      endPreview?.()
      if (release) setPreview(undefined)
      release?.()
      endPreview = release = undefined
    }
    function interrupt() {
      stop()
      onInterrupted?.()
    }
    function show(next: TilePreview) {
      if (appState() === 'background' || !getPerfFlags().railVideoPreviews) return interrupt()
      release ??= claimPreview(interrupt)
      setPreview(next)
    }
    function start(timing: PreviewTiming, lookUp: () => Promise<PreviewSource>) {
      stop()
      if (mayAutoplay() && getPerfFlags().railVideoPreviews) endPreview = runPreview(timing, lookUp, show)
    }
    return { start, stop }
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: a reused cell must stop the old preview
  useEffect(() => controls.stop, [controls, itemId])
  return { preview, ...controls }
}
