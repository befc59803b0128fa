// The layer over the video, which also handles clicks and taps.
import { type MouseEvent, useEffect, useState } from 'react'
import { isPWA, isTV, isWebBased } from '../../../base/app/device/platform'
import { playerStore, usePlayerStore } from '../../../base/app/stores/playerStore'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { isUsingTouch } from '../../../kit/focus/moving/touch'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { AdProgress } from '../overlays/AdProgress'
import { Notices } from '../overlays/Notices'
import { SkipButton } from '../overlays/SkipButton'
import type { Session } from '../session/session'
import { openAdClickThrough } from '../session/transport'
import { NextShort } from './corner/TopRight'
import { PwaSleek, PwaVideoPlayer } from './PwaVideoPlayer'
import { toggleFullScreen, usePlayerLayoutProps } from './usePlayerLayoutProps'
import { showControlsOnMouseMove, showControlsOnTab, VideoFocusTarget } from './VideoFocusTarget'
import { VideoSleek } from './VideoSleek'
import { VideoStandard } from './VideoStandard'

type Props = {
  session: Session
  styling: PlayerDescriptor
  screenName: string
  /** The controls are below the video, not over it. */
  isVideoOnly: boolean
}

/** The gradient behind an ad's buttons, which fades out upwards. */
const AD_SCRIM = { top: '70%', WebkitMaskImage: 'linear-gradient(transparent, #000000)' }

export function Controls(props: Props) {
  const { session, styling, isVideoOnly } = props
  const hasPanel = session.store(state => state.panel !== undefined)
  const title = session.store(state => state.title?.item.name)
  const adsPlaying = usePlayerStore(state => state.adsPlaying)
  // On web-based devices the controls don't hide automatically during an ad.
  const isWebAd = adsPlaying && isWebBased()
  const wantsControls = usePlayerStore(state => state.showControls) || isWebAd
  const isShown = wantsControls && !hasPanel && !isVideoOnly
  const fades = useFade(wantsControls)
  const isSkippable = usePlayerStore(state => state.adBreak?.skippable === true)
  const { showControls, hideControls, pinControls } = session.controls

  // A click without a pointer (`detail` is 0) keeps the controls visible: it may come from a screen reader, whose user
  // needs more time for them.
  const onClick = (event: MouseEvent) => {
    if ((event.detail === 1 && openAdClickThrough(session)) || isVideoOnly) return
    if (event.detail === 0) pinControls()
    else if (isWebBased() && !isTV()) {
      if (event.detail === 2) toggleFullScreen(session)
      else if (isUsingTouch()) showControls()
    } else if (playerStore.getState().showControls) hideControls()
    else showControls()
  }

  return (
    <View
      testID="player_controls_view_container"
      className={`player-surface${isShown || hasPanel ? '' : ' player-idle'}`}
      style={StyleSheet.absoluteFill}
      onMouseMove={showControlsOnMouseMove(showControls, () => playerStore.getState().showControls)}
      onKeyDown={showControlsOnTab(showControls, !isShown && !hasPanel && !isVideoOnly)}
    >
      <View testID="player_toggle_area" style={StyleSheet.absoluteFill} onClick={onClick}>
        {!isShown && !hasPanel && !isSkippable && !isVideoOnly && <VideoFocusTarget title={title} />}
      </View>
      <Notices session={session} />
      {wantsControls && !isVideoOnly && (
        <View
          className={fades ? 'player-controls-fade' : undefined}
          pointerEvents="box-none"
          style={StyleSheet.absoluteFill}
        >
          {!hasPanel && (
            <>
              <GradientOverlay
                type={isWebAd ? 'player-ad' : 'player-standard'}
                style={isWebAd ? AD_SCRIM : undefined}
              />
              <ControlsLayout {...props} />
            </>
          )}
        </View>
      )}
      {!isShown && !hasPanel && !isVideoOnly && !adsPlaying && session.type === 'Shorts' && !session.isPlaylist && (
        <NextShort styling={styling} />
      )}
      {adsPlaying && (
        <AdProgress
          styling={styling}
          isVideoOnly={isVideoOnly}
          takesFocus={!isShown}
          onSkip={() => session.playerHandle.current?.skipAd()}
        />
      )}
      {!adsPlaying && !hasPanel && (
        <SkipButton session={session} styling={styling} isVideoOnly={isVideoOnly} takesFocus={!isShown} />
      )}
    </View>
  )
}

function useFade(isShown: boolean): boolean {
  const [wasShown, setWasShown] = useState(false)
  useEffect(() => (isShown ? () => setWasShown(true) : undefined), [isShown])
  return !wasShown || (isTV() && !isWebBased())
}

/**
 * The controls that get the focus when the focused one disappears, such as a seek button after an error. A second press
 * of OK must do no harm: the closest control could be "Favorite" or "Back". "Settings" only gets it in a phone's
 * browser, which has no "Hide".
 */
const REPLACEMENTS = ['playpause', 'hide', 'settings']

/** The layouts aren't loaded lazily: suspending here would hide the video. */
export function ControlsLayout({ session, styling, screenName }: Omit<Props, 'isVideoOnly'>) {
  const isSleek = styling.type === 'Video Player Sleek'
  const Layout = isPWA() ? (isSleek ? PwaSleek : PwaVideoPlayer) : isSleek ? VideoSleek : VideoStandard
  return (
    <FocusGroup replacements={REPLACEMENTS} style={{ display: 'contents' }}>
      <Layout {...usePlayerLayoutProps(session, styling, screenName)} />
    </FocusGroup>
  )
}
