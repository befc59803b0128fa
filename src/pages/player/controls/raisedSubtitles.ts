import { type RefObject, useLayoutEffect } from 'react'
import { s } from '../../../base/app/layout/sizes'

/**
 * Moves the subtitles above the lower controls while these are visible. Otherwise the controls would cover and dim
 * them.
 */
export function useRaisedSubtitles(lowerControls: RefObject<HTMLElement | null>, isRaised = true): void {
  useLayoutEffect(() => {
    const controls = lowerControls.current
    const player = controls?.closest('.player-surface')?.parentElement
    if (!isRaised || !controls || !player) return
    const observer = new ResizeObserver(() => {
      const height = player.getBoundingClientRect().bottom - controls.getBoundingClientRect().top
      player.style.setProperty('--subtitle-bottom', `${height + s(6)}px`)
    })
    observer.observe(controls)
    return () => {
      observer.disconnect()
      player.style.removeProperty('--subtitle-bottom')
    }
  }, [lowerControls, isRaised])
}
