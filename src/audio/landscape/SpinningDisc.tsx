/*
 * One endless animation is made when the disc mounts, and from then on it is only paused and
 * played, so the disc goes on from the angle at which it stopped. The store's `paused` and the
 * performance flag for animations decide together whether it turns. The effect that makes the
 * animation has to stand before the one that steers it: React runs them in that order, and the
 * other way round the first `pause` would find nothing.
 */
import { faCompactDisc } from '@fortawesome/free-solid-svg-icons/faCompactDisc'
import { useLayoutEffect, useRef } from 'react'
import { s } from '../../app/layout/sizes'
import { useStickyPerfFlags } from '../../app/performance/performanceFlags'
import { Icon } from '../../components/icons/Icon'
import { View } from '../../focus/primitives'
import { useAudioStore } from '../service/audioStore'

const FAINT = 'rgba(255, 255, 255, 0.15)'

/** Turns in the middle of the screen while the music plays, and rests where it is paused. */
export function SpinningDisc() {
  const paused = useAudioStore(state => state.paused)
  const turns = useStickyPerfFlags().chromeAnimations && !paused
  const disc = useRef<HTMLDivElement>(null)
  const turning = useRef<Animation>(undefined)
  // Not by the style sheet: each round would draw the page anew.
  useLayoutEffect(() => {
    const round = { transform: ['none', 'rotate(360deg)'] }
    // `animate` starts at once, even when the music is paused. The next effect halts it before the
    // browser paints, so no movement shows. A round takes eight seconds, 45 degrees in each.
    turning.current = disc.current!.animate(round, { duration: 8000, iterations: Number.POSITIVE_INFINITY })
    return () => turning.current?.cancel()
  }, [])
  useLayoutEffect(() => (turns ? turning.current?.play() : turning.current?.pause()), [turns])
  const size = s(180)
  return (
    <View
      testID="audio_spinning_disc"
      pointerEvents="none"
      style={{
        position: 'absolute',
        top: '50%',
        left: '50%',
        width: size,
        height: size,
        marginTop: -size / 2 - s(25),
        marginLeft: -size / 2,
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius: size / 2,
        borderWidth: s(5),
        borderColor: FAINT,
      }}
    >
      <View ref={disc}>
        <Icon icon={faCompactDisc} color={FAINT} size={s(90)} />
      </View>
    </View>
  )
}
