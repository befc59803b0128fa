// Scrolls a view: its position is true at once, only the picture is late.
import { scrollMotionDuration } from '../../app/performance/performanceFlags'

export type SmoothScrollView = {
  element: HTMLElement
  /** Everything that scrolls; what must stay in place stands outside. */
  content: HTMLElement
  horizontal: boolean
  /** How far it was scrolled last: while cells are being removed, the page itself cuts that to what is left. */
  offset: number
  glide?: Glide
}

type Glide = { animation: Animation; from: number; duration: number; isEven: boolean }

const DURATION_MS = 150

/**
 * A glide stays until the next one, or for this long. The end of an animation costs the page four frames: a viewer who
 * walks on from row to row never waits for them.
 */
const STAYS_MS = 450

/** The same curve as `slowsDown`. */
const SLOWS_DOWN = 'cubic-bezier(0.3333, 0.6667, 0.6667, 1)'
const slowsDown = (part: number) => part * (2 - part)

type Start = { glides: boolean; view: SmoothScrollView; start: () => void }

let waiting: Start[] | undefined

/**
 * Scrolls several views, and starts their glides only then: a glide that has started or stopped makes the next view's
 * look at its places work out the page's styles once more. Returns whether the page glides up or down.
 */
export function scrollTogether(scroll: () => void): boolean {
  const glides: Start[] = []
  waiting = glides
  try {
    scroll()
  } finally {
    waiting = undefined
  }
  for (const { start } of glides) start()
  return glides.some(({ glides, view }) => glides && !view.horizontal)
}

/**
 * `repeatGap`: the time between two repeats while a key is held. The picture then moves at an even speed. It never lags
 * so far that the focused element (`kept`: where it starts and ends in the content) is out of view.
 */
export function smoothScrollTo(
  view: SmoothScrollView,
  offset: number,
  repeatGap?: number,
  kept?: { start: number; end: number },
): void {
  const { element, content, horizontal } = view
  const side = horizontal ? 'scrollLeft' : 'scrollTop'
  const size = horizontal ? element.clientWidth : element.clientHeight
  const before = element[side]
  view.offset = before
  if (Math.abs(before - offset) < 1) return
  const shown = lateness(view)
  // What glides takes the end of the content with it, and the view would scroll there. Elsewhere it stops only after the
  // scroll offset was read, or the page would be laid out once more within the key press.
  const end = (horizontal ? content.offsetWidth : content.offsetHeight) - size
  if (shown && offset > end - Math.abs(view.glide?.from ?? 0)) stopSmoothScroll(view)
  element[side] = offset
  const after = element[side]
  const step = after - before
  view.offset = after
  const most = repeatGap ? Math.abs(step) : size
  let late = Math.max(-most, Math.min(most, step + shown))
  if (kept) late = Math.max(after - kept.start, Math.min(after + size - kept.end, late))
  const duration = scrollMotionDuration(DURATION_MS)
  const glides = step !== 0 && duration > 0 && (late * step > 0 || shown !== 0)
  const start = () => {
    stopSmoothScroll(view)
    if (!glides) return
    startGlide(view, late, repeatGap ?? duration, repeatGap !== undefined)
  }
  if (waiting) waiting.push({ glides, view, start })
  else start()
}

/** The picture shows at once where the view stands. */
export function stopSmoothScroll(view: SmoothScrollView): void {
  view.glide?.animation.cancel()
  view.glide = undefined
}

function startGlide(view: SmoothScrollView, from: number, duration: number, isEven: boolean): void {
  const axis = view.horizontal ? 'translateX' : 'translateY'
  const total = duration + STAYS_MS
  const steps: Keyframe[] = [
    { transform: `${axis}(${from}px)`, easing: isEven ? 'linear' : SLOWS_DOWN },
    { transform: 'none', offset: duration / total },
    { transform: 'none' },
  ]
  view.glide = { animation: view.content.animate(steps, total), from, duration, isEven }
}

/** How far the picture is behind. The animation knows it without a look at the drawn page. */
function lateness({ glide }: SmoothScrollView): number {
  if (glide?.animation.playState !== 'running') return 0
  const part = Math.min(1, Number(glide.animation.currentTime) / glide.duration)
  return glide.from * (1 - (glide.isEven ? part : slowsDown(part)))
}
