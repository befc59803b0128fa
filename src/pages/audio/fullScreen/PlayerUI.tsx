// The full-screen video of an episode on phones and tablets, with controls that hide automatically.
import { type MouseEvent, useEffect, useState } from 'react'
import { AUDIO_CONTROLS_TIMEOUT_MS } from '../../../base/app/constants'
import { setPlayerFullScreen } from '../../../base/app/layout/fullScreen'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { Image } from '../../../kit/components/images/Image'
import { Overlay } from '../../../kit/focus/Overlay'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { useAudioStore } from '../../../services/audio/audioStore'
import { onNextAudio, onSelectedItem } from '../../../services/audio/skip'
import { getPlayerScreenElement } from '../../../services/player/playerScreenElement'
import { useCastingStatus } from '../../player/controls/CastingButton'
import { SettingsView } from '../../player/panels/settings/SettingsView'
import { TextSizingView } from '../../player/panels/settings/TextSizingView'
import { withVideoTextColors } from '../../player/videoTextColors'
import { audioHandleRef } from '../controls/audioPosition'
import { NextEpisodeButton } from '../controls/NextEpisodeButton'
import { EpisodesSelection } from '../lists/EpisodesSelection'
import { EpisodeVideo } from '../screen/EpisodeVideo'
import type { AudioPanel } from '../screen/useAudioLikeUI'
import { useNextEpisodeOffer } from '../screen/useAudioUI'
import { useMediaControlsTimeout } from '../screen/useMediaControlsTimeout'
import { useNextPreviousInfo } from '../screen/useNextPreviousInfo'
import { useNowPlaying } from '../screen/useNowPlaying'
import { FullScreenControls } from './FullScreenControls'

/**
 * Given to `Overlay` as its error callback, so that a failure reported there ends full screen.
 */
const leave = () => setPlayerFullScreen(false)

/**
 * The order of the children is the order of the layers: video, cover, then controls. `isolation:
 * 'isolate'` gives the video a stacking context of its own, so a z-index inside it can't lift
 * anything above the two later layers.
 */
export function PlayerUI() {
  return (
    <Overlay onError={leave}>
      <View testID="audio_full_screen" style={[StyleSheet.absoluteFill, { backgroundColor: '#000' }]}>
        <EpisodeVideo isFullScreen style={[StyleSheet.absoluteFill, { isolation: 'isolate' }]} />
        <CoverWithoutVideo />
        <FullScreenOverlay />
      </View>
    </Overlay>
  )
}

/** Without the cover, the screen would be black when an episode without video follows one with video. */
function CoverWithoutVideo() {
  const { data, hasVideo } = useNowPlaying()
  // Renders nothing as long as there is no data or image, and never covers an episode that has a
  // video.
  if (!data?.image || hasVideo) return null
  return <Image uri={data.image} contentFit="contain" testID="audio_full_screen_cover" style={WHOLE_SCREEN} />
}

const WHOLE_SCREEN = { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' } as const

/**
 * Decides what lies over the video from three states: the open panel, the offer of the next
 * episode and whether the controls are shown. A panel or the offer replaces the controls, and both
 * stop the automatic hiding.
 */
function FullScreenOverlay() {
  const type = useAudioStore(state => state.type)
  const paused = useAudioStore(state => state.paused)
  const isCasting = useCastingStatus() !== undefined
  const element = getPlayerScreenElement(type ?? '')
  // Undefined when there is no element for the type. The controls then get an empty styling, and
  // the episode list isn't rendered at all.
  const styling = element && withVideoTextColors(element)
  const [panel, setPanel] = useState<AudioPanel>()
  const { hasNext } = useNextPreviousInfo()
  const { showNextEpisodeOverlay, hideNextEpisodeOverlay } = useNextEpisodeOffer(type === 'Podcasts' && hasNext)
  // Casting is left out here and added only for the timer below, because `onTouch` also reads this
  // value and must still be able to hide the controls during casting.
  const canAutoHide = !paused && !panel && !showNextEpisodeOverlay
  const autoHide = useMediaControlsTimeout(canAutoHide && !isCasting, AUDIO_CONTROLS_TIMEOUT_MS)
  // A touch can hide the controls too, even during casting, when they don't hide automatically.
  const [isHiddenByViewer, setHiddenByViewer] = useState(false)
  // Either the timer or the viewer can hide the controls, so both must agree before they are
  // shown.
  const isShown = autoHide.controlsAreShown && !isHiddenByViewer
  // Pausing brings back controls that the viewer has hidden. Resuming changes nothing here, and
  // the hide button still works during a pause.
  useEffect(() => {
    if (paused) setHiddenByViewer(false)
  }, [paused])
  const closePanel = () => setPanel(undefined)

  // A touch during playback sets the flag and hides the controls. While paused, `canAutoHide` is
  // false, so the same touch leaves them visible.
  function onTouch(): void {
    if (isShown) setHiddenByViewer(canAutoHide)
    else {
      // Both steps are needed, since the controls may have been hidden by the flag, by the timer
      // or by both.
      setHiddenByViewer(false)
      autoHide.resetControlsTimeout()
    }
  }
  // Matches only when the dialog element itself is clicked, as a click on its content has another
  // target. It is attached to the capture phase, so it runs even if a handler inside the panel
  // stops the event.
  const closeFromOutside = ({ target }: MouseEvent) => (target as Element).matches('[role="dialog"]') && closePanel()

  return (
    <>
      <View style={StyleSheet.absoluteFill} onClick={onTouch} />
      {!panel && (isShown || showNextEpisodeOverlay) && <GradientOverlay type="player-standard" />}
      {!panel && isShown && !showNextEpisodeOverlay && (
        <FullScreenControls
          styling={styling ?? {}}
          onHide={() => setHiddenByViewer(true)}
          onUse={autoHide.resetControlsTimeout}
          openPanel={setPanel}
        />
      )}
      {showNextEpisodeOverlay && (
        <NextEpisodeButton
          onPress={() => {
            // The offer goes away first, without waiting for the skip to finish.
            hideNextEpisodeOverlay()
            void onNextAudio()
          }}
          onTimerEnd={hideNextEpisodeOverlay}
        />
      )}
      <div onClickCapture={closeFromOutside}>
        {panel === 'settings' && (
          <SettingsView playerHandle={audioHandleRef} onClose={closePanel} onStyle={() => setPanel('textSizing')} />
        )}
        {panel === 'textSizing' && (
          <TextSizingView playerHandle={audioHandleRef} onClose={() => setPanel('settings')} />
        )}
      </div>
      {panel === 'episodes' && styling && (
        <EpisodesSelection hideHeader styling={styling} onHide={closePanel} onSelectedItem={onSelectedItem} />
      )}
    </>
  )
}
