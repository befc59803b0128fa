import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faRotateLeft } from '@fortawesome/free-solid-svg-icons/faRotateLeft'
import { faRotateRight } from '@fortawesome/free-solid-svg-icons/faRotateRight'
import { memo } from '../../app/layout/layoutMemo'
import { RoundPlayerButton } from '../../components/buttons/RoundPlayerButton'
import { FocusGroup } from '../../focus/FocusGroup'
import { View } from '../../focus/primitives'
import { ScrubberStandard } from '../../player/controls/scrubber/ScrubberStandard'
import { getScrubberTheme, getVodScrubberProps } from '../../player/controls/scrubber/scrubberRange'
import { getForwardSeekValue, getRewindSeekValue } from '../../player/service/seekSteps'
import { useProgressStyles } from '../../styles/elementStyles'
import type { DetailsStyling } from '../rows/rowProps'
import { useTrailerContext } from './TrailerProvider'

export const TrailerControls = memo(function TrailerControls({ styling }: { styling: DetailsStyling }) {
  const run = useTrailerContext()
  const duration = run.store(state => state.duration)
  const isPaused = run.store(state => state.isPaused)
  const colors = useProgressStyles({ overrides: styling.override?.progress })
  const button = (text: string) => ({
    text,
    styling,
    testID: 'buttonicon_view_container',
    // A second OK on the way to the trailer doesn't end it.
    focusOptions: { focusKey: text, guarded: text === 'back' },
  })
  const seekBy = (seconds: number) => {
    run.resetControlsTimeout()
    run.forwardRewind(seconds)
  }
  return (
    <>
      {/* The controls stay for as long as the bar is dragged. */}
      <View onPointerDown={run.clearControlsTimeout}>
        <ScrubberStandard
          {...getVodScrubberProps(duration)}
          {...getScrubberTheme(colors)}
          playerHandle={run.playerHandle}
          ownPosition={run.position}
          onSlidingComplete={run.seekTo}
          resetControlsTimeout={run.resetControlsTimeout}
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
          onPress={run.stopTrailer}
        />
        <RoundPlayerButton {...button('rewind')} icon={faRotateLeft} onPress={() => seekBy(-getRewindSeekValue())} />
        <RoundPlayerButton
          {...button(isPaused ? 'play' : 'pause')}
          icon={isPaused ? faPlay : faPause}
          onPress={run.togglePause}
        />
        <RoundPlayerButton {...button('forward')} icon={faRotateRight} onPress={() => seekBy(getForwardSeekValue())} />
      </FocusGroup>
    </>
  )
})
