// The wide layout of the audio player: a blurred cover or the video, with the controls over it.

import { isWeb, isWebTV } from '../../../base/app/device/platform'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { getClientColors } from '../../../base/app/operator/clientColors'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { Image } from '../../../kit/components/images/Image'
import { OverlayHost } from '../../../kit/focus/Overlay'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { hexToRgba } from '../../../kit/styles/colors'
import { onNextAudio } from '../../../services/audio/skip'
import type { AudioContentState, AudioPlayerType } from '../../../services/audio/types'
import { resolveAudioImage } from '../../../services/content/catalogue/audioImages'
import { showControlsOnMouseMove, showControlsOnTab, VideoFocusTarget } from '../../player/controls/VideoFocusTarget'
import { AudioPlayerHeader } from '../controls/AudioPlayerHeader'
import { NextEpisodeButton } from '../controls/NextEpisodeButton'
import { EpisodeVideo } from '../screen/EpisodeVideo'
import type { AudioLayoutProps } from '../screen/layoutProps'
import { AUDIO_PLAYER_MODAL_HOST } from '../screen/modalHost'
import { audioImageRequest } from '../screen/nowPlayingData'
import { useAudioUI } from '../screen/useAudioUI'
import { LandscapeControls } from './LandscapeControls'
import { LandscapePanels } from './LandscapePanels'
import { songListInset } from './SongList'
import { SpinningDisc } from './SpinningDisc'
import '../../player/player.css'

/**
 * Stacks the player from back to front: video or backdrop, the disc for albums, the area that
 * takes clicks, the offer of the next episode, the controls and finally the panels. The controls
 * sit in a "box-none" layer, so clicks beside them still reach the area below. `useAudioUI` owns
 * the state, and the flags derived here decide which layers are mounted.
 */
export function AudioStandard({ styling, requestLeave }: AudioLayoutProps) {
  // `requestLeave` goes into the hook and comes back as part of `player`, where the back button of
  // the row picks it up.
  const player = useAudioUI({ orientation: 'landscape', requestLeave })
  const { audioType: type, contentState, panel, showNextEpisodeOverlay: offersNext, hideNextEpisodeOverlay } = player
  const isVideo = player.mode === 'video'
  // The song list is the exception because it leaves room for the controls. The other panels
  // replace them.
  const isCovered = panel !== undefined && panel !== 'songs'
  // An open song list keeps the controls up even after their timeout. With 'settings' open they
  // are hidden, whatever the timeout says.
  const isShown = (player.controlsAreShown || panel === 'songs') && !isCovered
  // True only when nothing lies over the picture. The focus target is mounted just for this state,
  // so that it doesn't compete with buttons or a panel for the focus.
  const isIdle = !isShown && !isCovered && !offersNext
  // In a browser, a click doesn't hide the controls.
  const toggleControls = isWeb() || !isShown ? player.resetControlsTimeout : player.hideControls

  return (
    <View
      testID="audio_landscape_view_container_5"
      className={`player-surface${isIdle ? ' player-idle' : ''}`}
      style={{ flex: 1, overflow: 'hidden', backgroundColor: isVideo && isWebTV() ? 'transparent' : '#000000' }}
      onMouseMove={showControlsOnMouseMove(player.resetControlsTimeout, () => isShown)}
      onKeyDown={showControlsOnTab(player.resetControlsTimeout, !isShown && !isCovered)}
    >
      <OverlayHost name={AUDIO_PLAYER_MODAL_HOST} />
      {isVideo && <EpisodeVideo style={StyleSheet.absoluteFill} />}
      {!isVideo && type && contentState && (
        <Backdrop type={type} state={contentState} isDimmed={panel !== 'episodes'} />
      )}
      {type === 'Albums' && <SpinningDisc />}
      <View testID="audio_toggle_area" style={StyleSheet.absoluteFill} onClick={toggleControls}>
        {isIdle && <VideoFocusTarget title={contentState?.item?.name} />}
      </View>
      {offersNext && (
        <View style={[StyleSheet.absoluteFill, { backgroundColor: 'rgba(0, 0, 0, 0.3)' }]}>
          <NextEpisodeButton onPress={onNextAudio} onTimerEnd={hideNextEpisodeOverlay} />
        </View>
      )}
      {isShown && (
        <View className="player-fade-in" pointerEvents="box-none" style={StyleSheet.absoluteFill}>
          {isVideo && !offersNext && <GradientOverlay type="player-standard" />}
          <AudioPlayerHeader rightInset={songListInset(player)} />
          {type && !offersNext && <LandscapeControls type={type} player={player} styling={styling} />}
        </View>
      )}
      <LandscapePanels player={player} styling={styling} />
    </View>
  )
}

/**
 * Sent with the image request, not applied as a CSS filter.
 */
const BLUR = 30

/**
 * `isDimmed` is false only while the episode list is open.
 */
type BackdropProps = { type: AudioPlayerType; state: AudioContentState; isDimmed: boolean }

/**
 * Requests the image at the size of the screen. The fields after the spread win over those of
 * `audioImageRequest`, so the context, size and blur set here always apply.
 */
function Backdrop({ type, state, isDimmed }: BackdropProps) {
  const { width, height } = useRealDimensions()
  const { uri } = resolveAudioImage({
    ...audioImageRequest(type, state),
    context: 'player-bg',
    width,
    height,
    blur: BLUR,
  })
  // One color at two opacities, 0.75 for the top and bottom edges and 0 for the middle.
  const [edge, clear] = [0.75, 0].map(alpha => hexToRgba(getClientColors().player, alpha))
  // A gradient over an even layer of 45% black. On a screen 1000 pixels high, the color fades out
  // over the top 250, is absent down to 650 and returns over the last 350, behind the buttons.
  const background = `linear-gradient(${edge}, ${clear} 25%, ${clear} 65%, ${edge}) rgba(0, 0, 0, 0.45)`
  return (
    <View pointerEvents="none" style={StyleSheet.absoluteFill}>
      <Image
        uri={uri}
        contentFit="fill"
        testID="audio_landscape_image_element_2"
        style={{ width: '100%', height: '100%' }}
      />
      {isDimmed && <View style={[StyleSheet.absoluteFill, { background }]} />}
    </View>
  )
}
