import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faRotateLeft } from '@fortawesome/free-solid-svg-icons/faRotateLeft'
import { faRotateRight } from '@fortawesome/free-solid-svg-icons/faRotateRight'
import { memo } from '../../../base/app/layout/layoutMemo'
import { RoundPlayerButton } from '../../../kit/components/buttons/RoundPlayerButton'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import { getForwardSeekValue, getRewindSeekValue } from '../../../services/player/seekSteps'
import { getScrubberTheme, getVodScrubberProps } from '../../player/controls/scrubber/range'
import { ScrubberStandard } from '../../player/controls/scrubber/ScrubberStandard'
import type { DetailsStyling } from '../rows/rowProps'
import { useTrailerContext } from './TrailerProvider'

export const TrailerControls = memo(function TrailerControls({ styling }: { styling: DetailsStyling }) {
  const trailer = useTrailerContext()
  const duration = trailer.store(state => state.duration)
  const isPaused = trailer.store(state => state.isPaused)
  const colors = useProgressStyles({ overrides: styling.override?.progress })
  const button = (text: string) => ({
    text,
    styling,
    testID: 'buttonicon_view_container',
    // A second OK on the button that opened the trailer must not close it.
    focusOptions: { focusKey: text, guarded: text === 'back' },
  })
  const seekBy = (seconds: number) => {
    trailer.resetControlsTimeout()
    trailer.forwardRewind(seconds)
  }
  return (
    <>
      {/* A press stops the timer that hides the controls, which could run out while the scrubber is dragged. */}
      <View onPointerDown={trailer.clearControlsTimeout}>
        <ScrubberStandard
          {...getVodScrubberProps(duration)}
          {...getScrubberTheme(colors)}
          playerHandle={trailer.playerHandle}
          positionSource={trailer.position}
          onSlidingComplete={trailer.seekTo}
          resetControlsTimeout={trailer.resetControlsTimeout}
        />
      </View>
      <FocusGroup
        testID="trailer_controls_view_buttons"
        focusKey="player-button-row"
        nextFocusUp="scrubber"
        trapFocusLeft
        trapFocusRight
        style={{ flexDirection: 'row' }}
      >
        <RoundPlayerButton
          {...button('back')}
          icon={faArrowLeft}
          noMargin
          hasPreferredFocus
          onPress={trailer.stopTrailer}
        />
        <RoundPlayerButton {...button('rewind')} icon={faRotateLeft} onPress={() => seekBy(-getRewindSeekValue())} />
        <RoundPlayerButton
          {...button(isPaused ? 'play' : 'pause')}
          icon={isPaused ? faPlay : faPause}
          onPress={trailer.togglePause}
        />
        <RoundPlayerButton {...button('forward')} icon={faRotateRight} onPress={() => seekBy(getForwardSeekValue())} />
      </FocusGroup>
    </>
  )
})
