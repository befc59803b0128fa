import { useEffect, useState } from 'react'
import { isHandheld } from '../../app/device/platform'
import { getPerfFlags } from '../../app/performance/performanceFlags'
import { appState } from '../../host/appState'
import { claimPreview, mayAutoplay } from '../../player/service/previews/exclusivePreview'
import type { TileProps } from '../tileProps'
import { runPreview, type TilePreview } from './previewRun'
import type { PreviewSource } from './previewSource'
import type { PreviewTiming } from './previewTiming'

/** The preview of one tile. A focus that only passes sets timers and clears them: the tile isn't drawn again. */
export function useTilePreview(itemId: string, onLostTurn?: () => void) {
  const [preview, setPreview] = useState<TilePreview>()
  const [controls] = useState(() => {
    let stopRun: (() => void) | undefined
    let release: (() => void) | undefined

    function stop() {
      stopRun?.()
      if (release) setPreview(undefined)
      release?.()
      stopRun = release = undefined
    }
    function lose() {
      stop()
      onLostTurn?.()
    }
    function show(next: TilePreview) {
      if (appState() === 'background' || !getPerfFlags().railVideoPreviews) return lose()
      release ??= claimPreview(lose)
      setPreview(next)
    }
    function start(timing: PreviewTiming, lookUp: () => Promise<PreviewSource>) {
      stop()
      if (!isHandheld() && mayAutoplay() && getPerfFlags().railVideoPreviews) stopRun = runPreview(timing, lookUp, show)
    }
    return { start, stop }
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: a cell that gets another item must not play the old one
  useEffect(() => controls.stop, [controls, itemId])
  return { preview, ...controls }
}

/** The tile's handlers, each led by what it means to the preview. That has let go before a press opens anything. */
export const withPreviewOnFocus = (tile: TileProps, begin: () => void, end: () => void): TileProps => ({
  ...tile,
  onFocus() {
    begin()
    tile.onFocus?.()
  },
  onBlur() {
    end()
    tile.onBlur?.()
  },
  onPress(id, item) {
    end()
    tile.onPress?.(id, item)
  },
})
