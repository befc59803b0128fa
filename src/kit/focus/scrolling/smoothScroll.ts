// Animates scrolling: the scroll offset changes at once, and a transform makes the visible content follow.
import { scrollMotionDuration } from '../../../base/app/performance/performanceFlags'

export type SmoothScrollView = {
  element: HTMLElement
  /** The element around everything that scrolls. */
  content: HTMLElement
  horizontal: boolean
  /** The last known scroll offset. The element's own offset may be smaller while cells are being removed. */
  offset: number
  scrollAnimation?: ScrollAnimation
}

type ScrollAnimation = { animation: Animation; from: number; duration: number; isLinear: boolean }

const DURATION_MS = 150

/** An animation stays active for this long after its movement, because ending it would delay a scroll that follows. */
const KEPT_MS = 450

/** The same curve as `easeOut`. */
const EASE_OUT = 'cubic-bezier(0.3333, 0.6667, 0.6667, 1)'
const easeOut = (progress: number) => progress * (2 - progress)

type PendingStart = { isAnimated: boolean; view: SmoothScrollView; start: () => void }

let pendingStarts: PendingStart[] | undefined

/**
 * Scrolls several views before it starts their animations, for performance. Returns whether a view is animated
 * vertically.
 */
export function scrollTogether(scroll: () => void): boolean {
  const starts: PendingStart[] = []
  pendingStarts = starts
  try {
    scroll()
  } finally {
    pendingStarts = undefined
  }
  for (const { start } of starts) start()
  return starts.some(({ isAnimated, view }) => isAnimated && !view.horizontal)
}

/**
 * `repeatGap`: the duration of an animation at constant speed, such as the time between two repeats of a held key.
 * `visible`: the part of the content to keep in view meanwhile.
 */
export function smoothScrollTo(
  view: SmoothScrollView,
  offset: number,
  repeatGap?: number,
  visible?: { start: number; end: number },
): void {
  const { element, content, horizontal } = view
  const side = horizontal ? 'scrollLeft' : 'scrollTop'
  const size = horizontal ? element.clientWidth : element.clientHeight
  const before = element[side]
  view.offset = before
  if (Math.abs(before - offset) < 1) return
  const lag = currentLag(view)
  // Near the end of the content, a running animation is stopped first: it shifts that end, which changes how far the
  // view can scroll.
  const end = (horizontal ? content.offsetWidth : content.offsetHeight) - size
  if (lag && offset > end - Math.abs(view.scrollAnimation?.from ?? 0)) stopSmoothScroll(view)
  element[side] = offset
  const after = element[side]
  const step = after - before
  view.offset = after
  const maxLag = repeatGap ? Math.abs(step) : size
  let startLag = Math.max(-maxLag, Math.min(maxLag, step + lag))
  if (visible) startLag = Math.max(after - visible.start, Math.min(after + size - visible.end, startLag))
  const duration = scrollMotionDuration(DURATION_MS)
  const isAnimated = step !== 0 && duration > 0 && (startLag * step > 0 || lag !== 0)
  const start = () => {
    stopSmoothScroll(view)
    if (!isAnimated) return
    startAnimation(view, startLag, repeatGap ?? duration, repeatGap !== undefined)
  }
  if (pendingStarts) pendingStarts.push({ isAnimated, view, start })
  else start()
}

/** Makes the visible content jump to the real scroll offset. */
export function stopSmoothScroll(view: SmoothScrollView): void {
  view.scrollAnimation?.animation.cancel()
  view.scrollAnimation = undefined
}

function startAnimation(view: SmoothScrollView, from: number, duration: number, isLinear: boolean): void {
  const axis = view.horizontal ? 'translateX' : 'translateY'
  const total = duration + KEPT_MS
  const steps: Keyframe[] = [
    { transform: `${axis}(${from}px)`, easing: isLinear ? 'linear' : EASE_OUT },
    { transform: 'none', offset: duration / total },
    { transform: 'none' },
  ]
  view.scrollAnimation = { animation: view.content.animate(steps, total), from, duration, isLinear }
}

/** How far the visible content lags behind the scroll offset. */
function currentLag({ scrollAnimation }: SmoothScrollView): number {
  if (scrollAnimation?.animation.playState !== 'running') return 0
  const progress = Math.min(1, Number(scrollAnimation.animation.currentTime) / scrollAnimation.duration)
  return scrollAnimation.from * (1 - (scrollAnimation.isLinear ? progress : easeOut(progress)))
}
