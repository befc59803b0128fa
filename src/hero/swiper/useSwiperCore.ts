// Which slide shows, and how the ring gets there: by a key, by time or under a finger. The position is true at once,
// only the picture is late, so no request has to wait for a glide.
import { useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { SWIPER_ANIMATION_DURATION_MS } from '../../app/constants'
import { usePerfFlag, useStickyPerfFlags } from '../../app/performance/performanceFlags'
import { usePan } from '../../focus/moving/usePan'
import { dragSteps, slideIndexAt } from './slidePositions'
import { useHeroAutoPlay } from './useHeroAutoPlay'

type Options = {
  count: number
  /** From one slide to the next. */
  elementWidth: number
  glideMs: number
  /** The slide must stay, such as under a dialog about it. */
  isHeld?: boolean
  /** It goes on by itself only while asked. */
  autoPlays?: boolean
  /** On a television too it goes on whatever has the focus. */
  heroNotFocusable?: boolean
  autoSlideDirection?: 'right' | 'left'
  /** What has to end before it goes on by itself. */
  leadIn?: () => Animation | undefined
}

/** A slide that was let go of has little way left. */
const SNAP_MS = 300
const MOST_LAG = 4
const EASING = 'cubic-bezier(0.25, 1, 0.5, 1)'

export type SwiperCore = ReturnType<typeof useSwiperCore>

export function useGlideDuration(): number {
  const { heroMode, animationScale } = useStickyPerfFlags()
  return heroMode === 'full' ? Math.round(SWIPER_ANIMATION_DURATION_MS * animationScale) : 0
}

/** An operator may let the carousel of single heroes stand still on weak devices. Sliders always go on by themselves. */
export const useIsCarouselAutoPlayEnabled = () => usePerfFlag('heroMode') !== 'static'

export function useSwiperCore(options: Options) {
  const { count, elementWidth, glideMs, isHeld = false, autoPlays = true, heroNotFocusable, leadIn } = options
  // `lag`: by how many slides the picture was behind when the last glide began.
  const [{ position, lag }, setPlace] = useState({ position: 0, lag: 0 })
  const root = useRef<HTMLDivElement>(null)
  const track = useRef<HTMLDivElement>(null)
  const glide = useRef<Animation>(undefined)
  /** Told how far a drag has turned the ring, in slides, and 0 at its end. */
  const onDrag = useRef<(turned: number) => void>(undefined)
  const canMove = count > 1 && !isHeld

  /** Stops the picture where it is, and tells how far that is from its place. */
  function catchTrack(): number {
    const element = track.current
    if (!element) return 0
    const shift = new DOMMatrixReadOnly(getComputedStyle(element).transform).m41
    glide.current?.cancel()
    element.style.transform = ''
    return shift
  }

  function glideBy(steps: number, duration: number): void {
    const behind = clamp(catchTrack() / elementWidth + steps, MOST_LAG)
    const glides = duration > 0 && behind !== 0
    const lag = glides ? Math.sign(behind) * Math.ceil(Math.abs(behind)) : 0
    if (steps !== 0) flushSync(() => setPlace(before => ({ position: before.position + steps, lag })))
    if (!glides || !track.current) return
    const frames = [{ transform: `translateX(${behind * elementWidth}px)` }, { transform: 'none' }]
    glide.current = track.current.animate(frames, { duration, easing: EASING })
    glide.current.onfinish = () => setPlace(place => (Math.abs(place.lag) > 1 ? { ...place, lag: 0 } : place))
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

  const caught = useRef(0)
  const pan = usePan({
    axis: 'x',
    onStart() {
      caught.current = catchTrack()
    },
    onMove(distance) {
      const shift = clamp(caught.current + distance, elementWidth)
      if (!canMove || !track.current) return
      track.current.style.transform = `translateX(${shift}px)`
      onDrag.current?.(-shift / elementWidth)
    },
    onEnd(distance, speed) {
      glideBy(canMove ? dragSteps(distance, speed, elementWidth) : 0, Math.min(SNAP_MS, glideMs))
      onDrag.current?.(0)
    },
  })

  const index = slideIndexAt(position, count)
  return { position, lag, index, elementWidth, glideMs, root, track, move, autoPlay, pan, onDrag }
}

const clamp = (value: number, most: number) => Math.max(-most, Math.min(most, value))
