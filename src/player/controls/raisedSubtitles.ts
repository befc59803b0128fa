import { type RefObject, useLayoutEffect } from 'react'
import { s } from '../../app/layout/sizes'

/** Subtitles stand above the controls at the picture's lower edge for as long as these show, and not dimmed among them. */
export function useRaisedSubtitles(lowerControls: RefObject<HTMLElement | null>, isRaised = true): void {
  useLayoutEffect(() => {
    const controls = lowerControls.current
    const picture = controls?.closest('.player-surface')?.parentElement
    if (!isRaised || !controls || !picture) return
    const observer = new ResizeObserver(() => {
      const height = picture.getBoundingClientRect().bottom - controls.getBoundingClientRect().top
      picture.style.setProperty('--subtitle-bottom', `${height + s(6)}px`)
    })
    observer.observe(controls)
    return () => {
      observer.disconnect()
      picture.style.removeProperty('--subtitle-bottom')
    }
  }, [lowerControls, isRaised])
}
