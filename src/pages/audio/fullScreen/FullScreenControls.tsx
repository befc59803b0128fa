// Title, seek bar and buttons of `PlayerUI`.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faBackwardStep } from '@fortawesome/free-solid-svg-icons/faBackwardStep'
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown'
import { faClockRotateLeft } from '@fortawesome/free-solid-svg-icons/faClockRotateLeft'
import { faForwardStep } from '@fortawesome/free-solid-svg-icons/faForwardStep'
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear'
import { faPause } from '@fortawesome/free-solid-svg-icons/faPause'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { faRotateLeft } from '@fortawesome/free-solid-svg-icons/faRotateLeft'
import { faRotateRight } from '@fortawesome/free-solid-svg-icons/faRotateRight'
import { useContentInset } from '../../../base/app/layout/contentInsets'
import { setPlayerFullScreen } from '../../../base/app/layout/fullScreen'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import type { ButtonStyling } from '../../../kit/components/buttons/buttonLook'
import { RoundPlayerButton } from '../../../kit/components/buttons/RoundPlayerButton'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { useAudioStore } from '../../../services/audio/audioStore'
import { onNextAudio, onPreviousAudio } from '../../../services/audio/skip'
import { onForward, onPlayPause, onRewind } from '../../../services/audio/transport'
import { getForwardSeekValue, getRewindSeekValue } from '../../../services/player/seekSteps'
import { CastingButton, hasCastingButton } from '../../player/controls/CastingButton'
import { FavoriteButton } from '../../player/controls/FavoriteButton'
import { PlayerText } from '../../player/PlayerText'
import { audioHandleRef } from '../controls/audioPosition'
import { ProgressBarsAudio } from '../controls/ProgressBarsAudio'
import { changeSpeed, useAudioPlaybackSpeed } from '../controls/playbackSpeed'
import { nowPlayingCollectionItem } from '../screen/nowPlayingData'
import type { AudioPanel } from '../screen/useAudioLikeUI'
import { unitName } from '../swipe/nowPlaying'

type Props = {
  /**
   * Can be an empty object, which `PlayerUI` passes when it finds no styling for the current type.
   */
  styling: ButtonStyling
  /**
   * Runs when the hide button is pressed. `PlayerUI` then keeps the controls hidden by a flag of
   * its own, apart from the timeout.
   */
  onHide: () => void
  /** Called when the viewer uses the controls. */
  onUse: () => void
  /**
   * The settings button is there for every type, but 'episodes' is requested only for podcasts and
   * feeds.
   */
  openPanel: (panel: AudioPanel) => void
}

/**
 * Covers the whole screen, with the title pushed to the top and the seek bar and buttons to the
 * bottom. The root takes no touches itself ("box-none") and the title takes none either, so a
 * touch between the two parts reaches the layer of `PlayerUI` that shows and hides the controls. A
 * press in the lower part calls `onUse` instead, which restarts the timeout before the button
 * acts.
 */
export function FullScreenControls({ styling, onHide, onUse, openPanel }: Props) {
  const { type, contentState, paused } = useAudioStore(state => state)
  const speed = useAudioPlaybackSpeed()
  // The hook stands left of `&&` so that it runs on every render. The result is falsy when the
  // feature is off or there is no item, and the button is then left out.
  const favorite = useIsFeatureEnabled('favorites') && nowPlayingCollectionItem(type, contentState)
  const contentInset = useContentInset('player')
  // `||` rather than `??`, because an inset of 0 must also fall back to the content inset: a left
  // inset of 44 gives 44, and 0 gives the content inset. The one value pads both sides, which
  // keeps the row symmetrical.
  const sideInset = useSafeAreaInsets().left || contentInset
  // Shared by the round buttons and by the favorite and casting buttons. Their own margin is off
  // because the gap of the row spaces them.
  const buttonProps = { styling, noMargin: true, testID: 'buttonicon_view_container' }
  const button = (text: string, icon: IconDefinition, onPress: () => void) => (
    <RoundPlayerButton {...buttonProps} {...{ text, icon, onPress }} />
  )
  // Used for the outer row and for the group nested in it, which `marginLeft: 'auto'` pushes to
  // the right end. Buttons that don't fit wrap to another line.
  const row = { flexDirection: 'row', alignItems: 'flex-start', flexWrap: 'wrap', gap: s(5) } as const
  return (
    <View
      testID="audio_full_screen_controls"
      pointerEvents="box-none"
      style={[StyleSheet.absoluteFill, { justifyContent: 'space-between', paddingHorizontal: sideInset }]}
    >
      <View pointerEvents="none" style={{ paddingVertical: s(24) }}>
        <PlayerText testID="controls_time_text_label" size="text-base">
          {unitName(contentState?.subItem)}
        </PlayerText>
      </View>
      <View onPointerDown={onUse}>
        <ProgressBarsAudio timePosition="right" allowThumbnails resetControlsTimeout={onUse} />
        <View style={[row, { marginTop: s(10), marginBottom: s(20) }]}>
          {button('back', faArrowLeft, () => setPlayerFullScreen(false))}
          {button('hide', faChevronDown, onHide)}
          {button('previous', faBackwardStep, onPreviousAudio)}
          {button('next', faForwardStep, onNextAudio)}
          {button('play', paused ? faPlay : faPause, onPlayPause)}
          {button('rewind', faRotateLeft, () => onRewind(getRewindSeekValue()))}
          {button('forward', faRotateRight, () => onForward(getForwardSeekValue()))}
          <RoundPlayerButton {...buttonProps} text="speed" textIcon={`${speed}x`} onPress={changeSpeed} />
          {favorite && <FavoriteButton {...buttonProps} item={favorite} />}
          {hasCastingButton() && (
            <CastingButton {...buttonProps} playerHandle={audioHandleRef} focusOptions={{ focusKey: 'cast' }} />
          )}
          <View style={[row, { marginLeft: 'auto' }]}>
            {(type === 'Podcasts' || type === 'Feed') &&
              button('episodes', faClockRotateLeft, () => openPanel('episodes'))}
            {button('settings', faGear, () => openPanel('settings'))}
          </View>
        </View>
      </View>
    </View>
  )
}
