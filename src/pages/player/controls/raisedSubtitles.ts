import { type RefObject, useLayoutEffect } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { usePlayerStore } from '../../../base/app/stores/playerStore'

/**
 * Moves the subtitles above the lower controls, or hides them while thumbnails are visible. Does nothing if the
 * controls are below the video.
 */
export function useRaisedSubtitles(lowerControls: RefObject<HTMLElement | null>): void {
  const thumbnailsVisible = usePlayerStore(state => state.thumbnailsVisible)
  useLayoutEffect(() => {
    const controls = lowerControls.current
    const player = controls?.closest('.player-surface')?.parentElement
    if (!controls || !player) return
    const { style } = player
    // Except on televisions, the subtitles are also in front of the shade behind the controls.
    if (!isTV()) style.setProperty('--subtitle-layer', '1')
    if (thumbnailsVisible) style.setProperty('--subtitle-opacity', '0')
    const observer = new ResizeObserver(() => {
      const height = player.getBoundingClientRect().bottom - controls.getBoundingClientRect().top
      style.setProperty('--subtitle-bottom', `${height + s(6)}px`)
    })
    observer.observe(controls)
    return () => {
      observer.disconnect()
      for (const name of ['--subtitle-bottom', '--subtitle-layer', '--subtitle-opacity']) style.removeProperty(name)
    }
  }, [lowerControls, thumbnailsVisible])
}
