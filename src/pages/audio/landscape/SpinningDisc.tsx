import { faCompactDisc } from '@fortawesome/free-solid-svg-icons/faCompactDisc'
import { useLayoutEffect, useRef } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import { Icon } from '../../../kit/components/icons/Icon'
import { View } from '../../../kit/focus/primitives'
import { useAudioStore } from '../../../services/audio/audioStore'

const FAINT = 'rgba(255, 255, 255, 0.15)'

export function SpinningDisc() {
  const paused = useAudioStore(state => state.paused)
  const isTurning = useStickyPerfFlags().chromeAnimations && !paused
  const disc = useRef<HTMLDivElement>(null)
  const animation = useRef<Animation>(undefined)
  // Animated by a script, because a CSS animation would fire an `animationiteration` event at each turn.
  useLayoutEffect(() => {
    const keyframes = { transform: ['none', 'rotate(360deg)'] }
    animation.current = disc.current!.animate(keyframes, { duration: 8000, iterations: Number.POSITIVE_INFINITY })
    return () => animation.current?.cancel()
  }, [])
  useLayoutEffect(() => (isTurning ? animation.current?.play() : animation.current?.pause()), [isTurning])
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
