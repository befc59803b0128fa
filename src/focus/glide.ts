// Scrolls a view: its position is true at once, only the picture is late.
import { getPerfConfig } from './performance'

export type View = {
  element: HTMLElement
  /** Everything that scrolls; what must stay in place stands outside. */
  content: HTMLElement
  horizontal: boolean
  glide?: { animation: Animation; from: number }
}

const DURATION_MS = 150

/**
 * `repeatGap`: the time between two repeats while a key is held. The picture then moves at an even speed. It never lags
 * so far that the focused element (`kept`: where it starts and ends in the content) is out of view.
 */
export function scrollView(
  view: View,
  offset: number,
  repeatGap?: number,
  kept?: { start: number; end: number },
): void {
  const side = view.horizontal ? 'scrollLeft' : 'scrollTop'
  const size = view.horizontal ? view.element.clientWidth : view.element.clientHeight
  const before = view.element[side]
  if (Math.abs(before - offset) < 1) return
  view.element[side] = offset
  const after = view.element[side]
  const step = after - before
  const shown = lateness(view)
  view.glide?.animation.cancel()
  view.glide = undefined
  if (step === 0 || getPerfConfig().scrollAnimation === 'instant') return
  const most = repeatGap ? Math.abs(step) : size
  let late = Math.max(-most, Math.min(most, step + shown))
  if (kept) late = Math.max(after - kept.start, Math.min(after + size - kept.end, late))
  if (late * step <= 0 && !shown) return
  const axis = view.horizontal ? 'translateX' : 'translateY'
  view.glide = {
    from: late,
    animation: view.content.animate(
      [{ transform: `${axis}(${late}px)` }, { transform: 'none' }],
      repeatGap ? { duration: repeatGap, easing: 'linear' } : { duration: DURATION_MS, easing: 'ease-out' },
    ),
  }
}

/** How far the picture is behind. The animation knows it without a look at the drawn page. */
function lateness(view: View): number {
  if (view.glide?.animation.playState !== 'running') return 0
  const progress = view.glide.animation.effect?.getComputedTiming().progress
  return typeof progress === 'number' ? view.glide.from * (1 - progress) : 0
}
