// The page behind the routes of the audio players.
import { type ComponentType, Suspense, useCallback, useLayoutEffect, useState } from 'react'
import { isPhone, isWebBased } from '../../../base/app/device/platform'
import { findContentAdapter } from '../../../base/app/items/contentAdapters'
import { setPlayerFullScreen } from '../../../base/app/layout/fullScreen'
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'
import { playerRegistry } from '../../../base/app/registries'
import { useBackHandler, useFocusEffectBackHandler } from '../../../base/app/routes/backHandler'
import { Navigation } from '../../../base/app/routes/navigation'
import { useFocusEffect } from '../../../base/app/routes/page'
import type { Route } from '../../../base/app/routes/routeTree'
import { useAppStore } from '../../../base/app/stores/appStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { ActivityIndicator, View } from '../../../kit/focus/primitives'
import { startOrResume, startPlayer, takeStartRequest } from '../../../services/audio/audioService'
import { audioStore } from '../../../services/audio/audioStore'
import { openFullAudioPlayer } from '../../../services/audio/openFullAudioPlayer'
import type { AudioPlayerType, StartRequest } from '../../../services/audio/types'
import { cancelPendingMiniPlayerPresses } from '../../../services/content/playback/miniPlayerPress'
import type { PlaybackQueue } from '../../../services/content/playback/PlaybackQueue'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { getPlayerScreenElement } from '../../../services/player/playerScreenElement'
import { withVideoTextColors } from '../../player/videoTextColors'
import { AudioStandard } from '../landscape/AudioStandard'
import { useIsVideoFullScreen } from './EpisodeVideo'
import type { AudioLayoutProps } from './layoutProps'
import { useLeavePlayerPrompt } from './useLeavePlayerPrompt'

const MIN_REPORTED_SECONDS = 61

/** Reads what the viewer has selected for playback, and resets the shuffle flag. */
function takeRequest(type: AudioPlayerType): StartRequest | undefined {
  if (type !== 'Playlist') {
    const request = takeStartRequest(type)
    return request.contentState?.item ? request : undefined
  }
  const { playlistNav } = contentStore.getState()
  const { queue, launchedShuffled = false } = playlistNav
  if (launchedShuffled) contentStore.setState({ playlistNav: { ...playlistNav, launchedShuffled: false } })
  return queue ? { type, contentState: { queue: queue as PlaybackQueue }, launchedShuffled } : undefined
}

export const AudioStandardVertical = lazyComponent(
  () => import('../portrait/AudioStandardVertical'),
  'AudioStandardVertical',
)

export const PlayerUI = lazyComponent(() => import('../fullScreen/PlayerUI'), 'PlayerUI')

/** Used if the operator's descriptor has no styling for this player. */
const EMPTY_ELEMENT: PlayerDescriptor = {}

function layoutFor(type: AudioPlayerType, element: PlayerDescriptor): ComponentType<AudioLayoutProps> {
  return playerRegistry.get(type === 'Feed' ? 'Feed Standard' : element.type) ?? AudioStandard
}

type Props = {
  route: Route
  type: string
  phoneLayout?: ComponentType<AudioLayoutProps>
}

export function AudioPlayerScreen({ phoneLayout = AudioStandardVertical, ...props }: Props) {
  const [route] = useState(props.route)
  const [type] = useState(props.type as AudioPlayerType)
  const element = useAppStore(() => getPlayerScreenElement(type) ?? EMPTY_ELEMENT)
  const hasProfile = useProfileStore(state => Boolean(state.currentProfile.id))
  const { requestLeave, prompt } = useLeavePlayerPrompt({
    modalType: type === 'Feed' ? 'leaving_feedsplayer' : 'leaving_audioplayer',
    element,
  })
  // The layout isn't rendered before the start, because the audio store may still contain what played last.
  const [isStarted, setStarted] = useState(false)
  usePageTypeReport(
    findContentAdapter(type)?.uiConfig.audioReportingPageType ?? PageType.MUSIC_PLAYER,
    MIN_REPORTED_SECONDS,
  )

  useLayoutEffect(() => {
    cancelPendingMiniPlayerPresses()
    const request = takeRequest(type)
    const afterPurchase = () => request && startPlayer(request) && openFullAudioPlayer()
    const play = route.params?.keepsPause ? startPlayer : startOrResume
    if (request && play(request, afterPurchase)) setStarted(true)
    else Navigation.goBack()
  }, [type, route])

  // If the audio was stopped while another page covered the player, there is nothing to show on the way back.
  useFocusEffect(
    useCallback(() => {
      if (isStarted && !audioStore.getState().type) Navigation.goBack()
    }, [isStarted]),
  )

  const isVideoFullScreen = useIsVideoFullScreen()
  const isReady = isStarted && (hasProfile || !isWebBased())
  const Layout = isReady && (isPhone() ? phoneLayout : layoutFor(type, element))
  return (
    <View testID={`route_${route.name}`} style={{ flex: 1 }}>
      <Suspense fallback={<LayoutLoading requestLeave={requestLeave} />}>
        {Layout && <Layout styling={withVideoTextColors(element)} requestLeave={requestLeave} />}
      </Suspense>
      {isStarted && isVideoFullScreen && <FullScreenVideo />}
      {prompt}
    </View>
  )
}

function FullScreenVideo() {
  useBackHandler(() => {
    setPlayerFullScreen(false)
    return true
  }, [])
  return (
    <ErrorBoundary level="overlay">
      <Suspense>
        <PlayerUI />
      </Suspense>
    </ErrorBoundary>
  )
}

/** Handles the back key while the layout is loading, because the audio may already play. */
function LayoutLoading({ requestLeave }: Pick<AudioLayoutProps, 'requestLeave'>) {
  useFocusEffectBackHandler(() => {
    requestLeave()
    return true
  }, [requestLeave])
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: '#000000' }}>
      <ActivityIndicator color="#ffffff" />
    </View>
  )
}
