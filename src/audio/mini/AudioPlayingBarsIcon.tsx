import { useAudioStore } from '../service/audioStore'
import './playingBars.css'

/** They have no common beat, so the pattern doesn't seem to repeat, and begin unlike, so they never look like dots. */
const BARS = [
  { animationDuration: '2110ms', transform: 'translateY(50%)' },
  { animationDuration: '2570ms', transform: 'translateY(5%)' },
  { animationDuration: '1930ms', transform: 'translateY(70%)' },
  { animationDuration: '2790ms', transform: 'translateY(30%)' },
]

/** Four bars that move while there is sound. The style sheet moves them: no key ever waits for that. */
export function AudioPlayingBarsIcon({ size, color }: { size: number; color: string }) {
  const paused = useAudioStore(state => state.paused)
  return (
    <div
      className="playing-bars"
      data-paused={paused ? '' : undefined}
      aria-hidden="true"
      style={{ fontSize: size, color: `var(--content-color, ${color})` }}
    >
      {BARS.map(bar => (
        <span key={bar.animationDuration} style={bar} />
      ))}
    </div>
  )
}
