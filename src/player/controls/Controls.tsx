// The layer over the picture: notices, the controls while they show, and what a finger or a mouse does on the picture.
import { type MouseEvent, useEffect, useState } from 'react'
import { isPWA, isTV, isWebBased } from '../../app/device/platform'
import { playerStore, usePlayerStore } from '../../app/stores/playerStore'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import { isUsingTouch } from '../../focus/moving/touch'
import { StyleSheet, View } from '../../focus/primitives'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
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
  /** The controls have a place of their own, beside the picture. */
  isBare: boolean
}

/** It fades upwards too: an edge would cut through the ad. */
const AD_SCRIM = { top: '70%', WebkitMaskImage: 'linear-gradient(transparent, #000000)' }

export function Controls(props: Props) {
  const { session, styling, isBare } = props
  const hasPanel = session.store(state => state.panel !== undefined)
  const title = session.store(state => state.title?.item.name)
  const adsPlaying = usePlayerStore(state => state.adsPlaying)
  // Browsers and web televisions keep the ad's two buttons in view.
  const isWebAd = adsPlaying && isWebBased()
  const wantsControls = usePlayerStore(state => state.showControls) || isWebAd
  const isShown = wantsControls && !hasPanel && !isBare
  const fades = useFade(wantsControls)
  const isSkippable = usePlayerStore(state => state.adBreak?.skippable === true)
  const { showControls, hideControls, readControls } = session.controls

  // With a mouse, moving shows them already; with a remote, the keys do. A screen reader clicks without a pointer, and
  // takes its time to read them.
  const onClick = (event: MouseEvent) => {
    if ((event.detail === 1 && openAdClickThrough(session)) || isBare) return
    if (event.detail === 0) readControls()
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
      onKeyDown={showControlsOnTab(showControls, !isShown && !hasPanel && !isBare)}
    >
      <View testID="player_toggle_area" style={StyleSheet.absoluteFill} onClick={onClick}>
        {!isShown && !hasPanel && !isSkippable && !isBare && <VideoFocusTarget title={title} />}
      </View>
      <Notices session={session} />
      {wantsControls && !isBare && (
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
      {!isShown && !hasPanel && !isBare && !adsPlaying && session.type === 'Shorts' && !session.isPlaylist && (
        <NextShort styling={styling} />
      )}
      {adsPlaying && (
        <AdProgress
          styling={styling}
          isLow={isBare}
          takesFocus={!isShown}
          onSkip={() => session.playerHandle.current?.skipAd()}
        />
      )}
      {!adsPlaying && !hasPanel && (
        <SkipButton session={session} styling={styling} isLow={isBare} takesFocus={!isShown} />
      )}
    </View>
  )
}

/** Whether the controls fade in: on web televisions, phones and computers only the first time. */
function useFade(isShown: boolean): boolean {
  const [wasShown, setWasShown] = useState(false)
  useEffect(() => (isShown ? () => setWasShown(true) : undefined), [isShown])
  return !wasShown || (isTV() && !isWebBased())
}

/**
 * That which the descriptor names; a phone's browser has its own ones. Their code comes with the player: a layout that
 * had to be waited for would take the picture away meanwhile.
 */
export function ControlsLayout({ session, styling, screenName }: Omit<Props, 'isBare'>) {
  const isSleek = styling.type === 'Video Player Sleek'
  const Chosen = isPWA() ? (isSleek ? PwaSleek : PwaVideoPlayer) : isSleek ? VideoSleek : VideoStandard
  return <Chosen {...usePlayerLayoutProps(session, styling, screenName)} />
}
