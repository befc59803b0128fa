import { useLayoutEffect, useRef } from 'react'
import { useAudioStore } from '../service/audioStore'
import './playingBars.css'

/** They have no common beat, so the pattern doesn't seem to repeat, and begin unlike, so they never look like dots. */
const BARS = [
  { duration: 2110, transform: 'translateY(50%)' },
  { duration: 2570, transform: 'translateY(5%)' },
  { duration: 1930, transform: 'translateY(70%)' },
  { duration: 2790, transform: 'translateY(30%)' },
]

const easing = 'ease-in-out'
/** A bar sinks below the box instead of shrinking: nothing is laid out, and its top stays round. */
const DANCE = [
  { offset: 0.14, transform: 'translateY(10%)', easing },
  { offset: 0.3, transform: 'translateY(55%)', easing },
  { offset: 0.47, transform: 'translateY(0)', easing },
  { offset: 0.66, transform: 'translateY(65%)', easing },
  { offset: 0.83, transform: 'translateY(30%)', easing },
]

/** Four bars that move while there is sound. */
export function AudioPlayingBarsIcon({ size, color }: { size: number; color: string }) {
  const paused = useAudioStore(state => state.paused)
  const icon = useRef<HTMLDivElement>(null)
  const dances = useRef<Animation[]>([])
  // The rounds of a style sheet's animation are events, and each of them would draw the page anew, all evening long.
  useLayoutEffect(() => {
    dances.current = [...icon.current!.children].map((bar, at) =>
      bar.animate(DANCE, {
        duration: BARS[at]!.duration,
        iterations: Number.POSITIVE_INFINITY,
        direction: at % 2 ? 'reverse' : 'normal',
      }),
    )
    return () => {
      for (const dance of dances.current) dance.cancel()
    }
  }, [])
  useLayoutEffect(() => {
    for (const dance of dances.current) paused ? dance.pause() : dance.play()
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
