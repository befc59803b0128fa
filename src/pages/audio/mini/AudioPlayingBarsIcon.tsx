import { useLayoutEffect, useRef } from 'react'
import { useAudioStore } from '../../../services/audio/audioStore'
import './playingBars.css'

/** The durations have no small common multiple, which hides the repetition. */
const BARS = [
  { duration: 2110, transform: 'translateY(50%)' },
  { duration: 2570, transform: 'translateY(5%)' },
  { duration: 1930, transform: 'translateY(70%)' },
  { duration: 2790, transform: 'translateY(30%)' },
]

const easing = 'ease-in-out'
/** The bars move instead of shrinking, which would distort their round tops. */
const KEYFRAMES = [
  { offset: 0.14, transform: 'translateY(10%)', easing },
  { offset: 0.3, transform: 'translateY(55%)', easing },
  { offset: 0.47, transform: 'translateY(0)', easing },
  { offset: 0.66, transform: 'translateY(65%)', easing },
  { offset: 0.83, transform: 'translateY(30%)', easing },
]

export function AudioPlayingBarsIcon({ size, color }: { size: number; color: string }) {
  const paused = useAudioStore(state => state.paused)
  const icon = useRef<HTMLDivElement>(null)
  const animations = useRef<Animation[]>([])
  // Animated by a script, because CSS animations would fire an `animationiteration` event at each repetition.
  useLayoutEffect(() => {
    animations.current = [...icon.current!.children].map((bar, at) =>
      bar.animate(KEYFRAMES, {
        duration: BARS[at]!.duration,
        iterations: Number.POSITIVE_INFINITY,
        direction: at % 2 ? 'reverse' : 'normal',
      }),
    )
    return () => {
      for (const animation of animations.current) animation.cancel()
    }
  }, [])
  useLayoutEffect(() => {
    for (const animation of animations.current) paused ? animation.pause() : animation.play()
  }, [paused])
  return (
    <div
      ref={icon}
      className="playing-bars"
      aria-hidden="true"
      style={{ fontSize: size, color: `var(--content-color, ${color})` }}
    >
      {BARS.map(({ duration, transform }) => (
        <span key={duration} style={{ transform }} />
      ))}
    </div>
  )
}
