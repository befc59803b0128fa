import { faCompactDisc } from '@fortawesome/free-solid-svg-icons/faCompactDisc'
import { s } from '../../app/layout/sizes'
import { useStickyPerfFlags } from '../../app/performance/performanceFlags'
import { Icon } from '../../components/icons/Icon'
import { View } from '../../focus/primitives'
import { useAudioStore } from '../service/audioStore'
import './SpinningDisc.css'

const FAINT = 'rgba(255, 255, 255, 0.15)'

/** Turns in the middle of the screen while the music plays, and rests where it is paused. */
export function SpinningDisc() {
  const paused = useAudioStore(state => state.paused)
  const turns = useStickyPerfFlags().chromeAnimations && !paused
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
      <View className="spinning-disc" style={{ animationPlayState: turns ? 'running' : 'paused' }}>
        <Icon icon={faCompactDisc} color={FAINT} size={s(90)} />
      </View>
    </View>
  )
}
