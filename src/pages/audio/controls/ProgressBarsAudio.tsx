// The seek bar of the audio players.
import { s } from '../../../base/app/layout/sizes'
import { type Style, View } from '../../../kit/focus/primitives'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import { useAudioStore } from '../../../services/audio/audioStore'
import { onScrubberDrag } from '../../../services/audio/transport'
import { getLiveScrubberProps, getScrubberTheme, getVodScrubberProps } from '../../player/controls/scrubber/range'
import { ScrubberStandard } from '../../player/controls/scrubber/ScrubberStandard'
import { audioHandleRef, audioPositionSource } from './audioPosition'

type Props = {
  timePosition?: 'right' | 'apart'
  allowThumbnails?: boolean
  resetControlsTimeout?: () => void
  style?: Style
}

const noop = () => {}

export function ProgressBarsAudio(props: Props) {
  const { timePosition = 'apart', allowThumbnails = false, resetControlsTimeout = noop, style } = props
  const type = useAudioStore(state => state.type)
  const duration = useAudioStore(state => state.duration)
  const program = useAudioStore(state => state.contentState?.program)
  const colors = useProgressStyles()
  const range =
    type === 'Radio'
      ? program && getLiveScrubberProps({ start: Number(program.s), end: Number(program.e) })
      : type && { ...getVodScrubberProps(duration), onSlidingComplete: onScrubberDrag }
  return (
    <View style={[{ marginTop: s(5) }, style]} onClick={event => event.stopPropagation()}>
      {range && (
        <ScrubberStandard
          {...range}
          {...getScrubberTheme(colors)}
          playerHandle={audioHandleRef}
          positionSource={audioPositionSource}
          timePosition={timePosition}
          allowThumbnails={allowThumbnails}
          resetControlsTimeout={resetControlsTimeout}
        />
      )}
    </View>
  )
}
