// The page behind the routes of all audio players. It starts the audio service and renders a layout, but plays nothing
// itself.
import { type ComponentType, Suspense, useCallback, useLayoutEffect, useState } from 'react'
import { isPhone, isWebBased } from '../../app/device/platform'
import { findContentAdapter } from '../../app/items/contentAdapters'
import { setPlayerFullScreen } from '../../app/layout/fullScreen'
import { lazyComponent } from '../../app/lazyCode/lazyComponent'
import { playerRegistry } from '../../app/registries'
import { useBackHandler, useFocusEffectBackHandler } from '../../app/routes/backHandler'
import { Navigation } from '../../app/routes/navigation'
import { useFocusEffect } from '../../app/routes/page'
import type { Route } from '../../app/routes/routeTree'
import { useAppStore } from '../../app/stores/appStore'
import { contentStore } from '../../app/stores/contentStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { cancelPendingMiniPlayerPresses } from '../../content/playback/miniPlayerPress'
import type { PlaybackQueue } from '../../content/playback/PlaybackQueue'
import { PageType } from '../../diagnostics/service/reports/reportTypes'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { ActivityIndicator, View } from '../../focus/primitives'
import { getPlayerScreenElement } from '../../player/service/playerScreenElement'
import { withVideoTextColors } from '../../player/videoTextColors'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
import { usePageTypeReport } from '../../screen/usePageReport'
import { AudioStandard } from '../landscape/AudioStandard'
import { requestFromNavigation, startOrResume, startPlayer } from '../service/audioService'
import { audioStore } from '../service/audioStore'
import type { AudioPlayerType, StartRequest } from '../service/audioTypes'
import { openFullAudioPlayer } from '../service/openFullAudioPlayer'
import { useIsVideoFullScreen } from './EpisodeVideo'
import type { AudioLayoutProps } from './layoutProps'
import { useLeavePlayerPrompt } from './useLeavePlayerPrompt'

const MIN_REPORTED_SECONDS = 61

/**
 * Reads what the viewer has selected for playback on a tile, a details page or a playlist. The shuffle flag of the
 * selection is reset, so that it applies only once.
 */
function takeRequest(type: AudioPlayerType): StartRequest | undefined {
  if (type !== 'Playlist') {
    const request = requestFromNavigation(type)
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

/** Used if the operator's descriptor has no screen for this player. */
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
  // Before the start, the audio store still contains what played last.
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

/** The audio may play before the layout has loaded, so the back key already has to ask whether it should continue. */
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
