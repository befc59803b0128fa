// The position of a ring of slides, with its animation and gestures.
import { useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { SWIPER_ANIMATION_DURATION_MS } from '../../../base/app/constants'
import { usePerfFlag, useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import { usePan } from '../../../kit/focus/moving/usePan'
import { dragSteps, slideIndexAt } from './slidePositions'
import { useHeroAutoPlay } from './useHeroAutoPlay'

type Slide = { _id: string; _contentType?: string }

type Options = {
  /** The slides. If they are replaced, the same title stays shown. */
  items: readonly Slide[]
  /** The distance from one slide to the next. */
  elementWidth: number
  glideMs: number
  /** Prevents changes of the slide. */
  isFrozen?: boolean
  /** Whether the slides change automatically. */
  autoPlays?: boolean
  /** On televisions, lets the slides change automatically without the focus. */
  heroNotFocusable?: boolean
  autoSlideDirection?: 'right' | 'left'
  leadIn?: () => Animation | undefined
}

/** Maximum duration of the animation after a drag, which has already moved the slides part of the way. */
const SNAP_MS = 300
const MAX_LAG = 4
const EASING = 'cubic-bezier(0.25, 1, 0.5, 1)'

export type SwiperCore = ReturnType<typeof useSwiperCore>

export function useGlideDuration(): number {
  const { heroMode, animationScale } = useStickyPerfFlags()
  return heroMode === 'full' ? Math.round(SWIPER_ANIMATION_DURATION_MS * animationScale) : 0
}

/** Whether the performance tier allows single heroes to change their slides automatically. */
export const useIsCarouselAutoPlayEnabled = () => usePerfFlag('heroMode') !== 'static'

export function useSwiperCore(options: Options) {
  const { items, elementWidth, glideMs, isFrozen = false, autoPlays = true, heroNotFocusable, leadIn } = options
  // `lag`: the distance of the animation in slides, rounded up.
  const [{ position, lag }, setPosition] = useState({ position: 0, lag: 0 })
  const index = useShownIndex(items, position)
  const root = useRef<HTMLDivElement>(null)
  const track = useRef<HTMLDivElement>(null)
  const glide = useRef<Animation>(undefined)
  /** Called while a drag moves the slides, and with 0 at its end. */
  const onDrag = useRef<(turned: number) => void>(undefined)
  const canMove = items.length > 1 && !isFrozen

  /** Stops the animation, and returns by how many pixels the slides were shifted. */
  function stopAnimation(): number {
    const element = track.current
    if (!element) return 0
    const shift = new DOMMatrixReadOnly(getComputedStyle(element).transform).m41
    glide.current?.cancel()
    element.style.transform = ''
    return shift
  }

  function glideBy(steps: number, duration: number): void {
    const remaining = clamp(stopAnimation() / elementWidth + steps, MAX_LAG)
    const glides = duration > 0 && remaining !== 0
    const lag = glides ? Math.sign(remaining) * Math.ceil(Math.abs(remaining)) : 0
    if (steps !== 0) flushSync(() => setPosition(before => ({ position: before.position + steps, lag })))
    if (!glides || !track.current) return
    const frames = [{ transform: `translateX(${remaining * elementWidth}px)` }, { transform: 'none' }]
    glide.current = track.current.animate(frames, { duration, easing: EASING })
    glide.current.onfinish = () =>
      setPosition(current => (Math.abs(current.lag) > 1 ? { ...current, lag: 0 } : current))
  }

  function move(steps: number): void {
    if (canMove && steps !== 0) glideBy(steps, glideMs)
  }

  const autoPlay = useHeroAutoPlay({
    root,
    slide: position,
    isPaused: !canMove || !autoPlays,
    heroNotFocusable,
    leadIn,
    advance: () => move(options.autoSlideDirection === 'left' ? -1 : 1),
  })

  const startShift = useRef(0)
  const pan = usePan({
    axis: 'x',
    onStart() {
      startShift.current = stopAnimation()
    },
    onMove(distance) {
      const shift = clamp(startShift.current + distance, elementWidth)
      if (!canMove || !track.current) return
      track.current.style.transform = `translateX(${shift}px)`
      onDrag.current?.(-shift / elementWidth)
    },
    onEnd(distance, speed) {
      glideBy(canMove ? dragSteps(distance, speed, elementWidth) : 0, Math.min(SNAP_MS, glideMs))
      onDrag.current?.(0)
    },
  })

  return { position, lag, index, elementWidth, glideMs, root, track, move, autoPlay, pan, onDrag }
}

/** The index of the slide at `position`, which only changes with the position or the title's place among the items. */
function useShownIndex(items: Options['items'], position: number): number {
  const [ring, setRing] = useState({ items, first: 0 })
  const indexIn = ({ items, first }: typeof ring) => slideIndexAt(first + position, items.length)
  if (ring.items === items) return indexIn(ring)
  const index = findSameSlide(ring.items, indexIn(ring), items)
  const next = { items, first: index === undefined ? ring.first : index - position }
  setRing(next)
  return indexIn(next)
}

/** Returns where the slide at `index` is in `after`. A title may be listed more than once. */
function findSameSlide(before: readonly Slide[], index: number, after: readonly Slide[]): number | undefined {
  const indexesIn = (slides: readonly Slide[]) =>
    slides.flatMap(({ _id, _contentType }, at) =>
      _id === before[index]?._id && _contentType === before[index]?._contentType ? [at] : [],
    )
  const found = indexesIn(after)
  return found[indexesIn(before).indexOf(index)] ?? found[0]
}

const clamp = (value: number, limit: number) => Math.max(-limit, Math.min(limit, value))
