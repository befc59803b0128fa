// One cell of the reels player: the video of an episode, with its texts and buttons.
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { type RefObject, useEffect, useLayoutEffect, useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { isFeatureEnabled } from '../../../base/app/operator/features'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { ActivityIndicator, StyleSheet, View } from '../../../kit/focus/primitives'
import { useIconStyles } from '../../../kit/styles/elementStyles'
import { onPressShare } from '../../../services/details/shareItem'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import { favoriteStatus, manageFavorite } from '../../../services/profiles/lists/favorites'
import { getEpisodeShareTarget, isSeries } from '../../../services/verticals/episodes'
import type { ReelsFeedItem } from '../../../services/verticals/reel'
import { verticalReelsStore } from '../../../services/verticals/reelsStore'
import { useEpisodeResume } from '../../../services/verticals/useEpisodeResume'
import { ActionButtons } from './ActionButtons'
import { ContentInfo } from './ContentInfo'
import { NEXT_EPISODE_CARD_HEIGHT, NextEpisodeCard } from './NextEpisodeCard'
import { useIsNextUpVisible } from './nextUp'
import { PlayerOverlay } from './PlayerOverlay'
import { SwipeHint } from './SwipeHint'
import { useDoubleTap } from './useDoubleTap'
import './VerticalReelsPage.css'

const SAMPLE_MS = 250

type Props = {
  item: ReelsFeedItem
  /** Whether this cell is the visible one. */
  isActive: boolean
  /** Whether this cell is the visible one, and something covers it or the application is in the background. */
  isCovered: boolean
  /** Whether the cell may load its player. */
  isLoaded: boolean
  /** Whether the cell shows how to get to the next reel. */
  hasHint: boolean
  styling: PlayerDescriptor | undefined
  /** The player of the visible cell. */
  activeHandle: RefObject<PlayerHandle | null>
  /** Returns whether another episode or reel follows. */
  onVideoEnded: () => boolean
}

export const VerticalReelsPage = memo(function VerticalReelsPage(props: Props) {
  const { item, isActive, isCovered, isLoaded, hasHint, styling, activeHandle, onVideoEnded } = props
  const { container, episodes, key } = item
  const { episode, position } = useEpisodeResume({ item, isActive })
  const episodeId = episode?._id

  // "visible": the reel continues when it returns into view.
  const [pausedUntil, setPausedUntil] = useState<'pressed' | 'visible'>()
  const isPaused = pausedUntil !== undefined || isCovered
  const [failed, setFailed] = useState<string>()
  const hasFailed = failed !== undefined && failed === episodeId
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  // A failed episode is retried when its cell becomes visible. In a visible cell, it is also retried when the
  // connection is back.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useLayoutEffect(() => {
    if (isActive && !isCovered) setFailed(undefined)
  }, [isActive, isCovered, isOnline])
  useLayoutEffect(() => {
    if (!isActive || isCovered) setPausedUntil(until => (isActive && until === 'pressed' ? until : undefined))
  }, [isActive, isCovered])

  const isNextUp = useIsNextUpVisible(item, isActive)
  const [hearts, setHearts] = useState(0)
  const onTap = useDoubleTap(
    () => (hasFailed ? setFailed(undefined) : setPausedUntil(until => (until ? undefined : 'pressed'))),
    () => {
      if (!isFeatureEnabled('favorites')) return
      if (!favoriteStatus(container)) manageFavorite({ item: container })
      setHearts(count => count + 1)
    },
  )
  usePositionSamples(item, isActive ? episodeId : undefined, activeHandle)

  const { bottom } = useSafeAreaInsets()
  const { background: iconColor } = useIconStyles({ overrides: styling?.override?.icons })
  const episodeIndex = episode ? episodes.indexOf(episode) : 0
  const stepEpisode = (step: 1 | -1) => {
    const other = episodes[episodeIndex + step]
    if (other) verticalReelsStore.getState().setEpisode(key, other._id)
  }
  return (
    <View testID="verticalreels_page_view_container" style={StyleSheet.absoluteFill} aria-hidden={!isActive}>
      {episode && isLoaded && !hasFailed && (
        <PlayerOverlay
          key={episodeId}
          reel={container}
          episode={episode}
          startAt={position}
          isActive={isActive}
          isPaused={isPaused}
          activeHandle={activeHandle}
          onEnded={() => onVideoEnded() || setPausedUntil('pressed')}
          onStopped={() => setPausedUntil('visible')}
          onPlaying={() => setPausedUntil(undefined)}
          onFailed={() => setFailed(episodeId)}
        />
      )}
      <div className="reel-shade reel-shade-top" />
      <div className="reel-shade reel-shade-bottom" />
      <div
        role="button"
        aria-label={getTranslation(isPaused || hasFailed ? 'play' : 'pause')}
        className="reel-taps"
        data-testid="verticalreels_tap_target"
        onClick={onTap}
      />
      {isActive && <Centre item={item} hasFailed={hasFailed} isPaused={isPaused} iconColor={iconColor} />}
      {hearts > 0 && (
        <div key={hearts} className="reel-centre reel-heart" data-testid="verticalreels_heart">
          <Icon icon={faHeart} color={iconColor} size={s(140)} />
        </div>
      )}
      <ActionButtons
        reel={container}
        episode={episode}
        bottomOffset={bottom + s(100)}
        styling={styling}
        onShare={() => onPressShare(getEpisodeShareTarget(container, episode))}
      />
      <View
        className="reel-texts"
        pointerEvents="box-none"
        style={{
          position: 'absolute',
          right: 0,
          bottom: bottom + s(16),
          left: 0,
          minHeight: s(56),
          justifyContent: 'flex-end',
          paddingLeft: s(16),
        }}
      >
        {isSeries(container) && (
          <View pointerEvents="box-none" style={[ABOVE_TEXTS, { left: s(16), marginBottom: s(12) }]}>
            <NextEpisodeCard
              reel={container}
              episodes={episodes}
              episodeIndex={episodeIndex}
              isVisible={isNextUp}
              onPrevious={() => stepEpisode(-1)}
              onNext={() => stepEpisode(1)}
            />
          </View>
        )}
        {hasHint && (
          <View
            pointerEvents="none"
            style={[ABOVE_TEXTS, { left: 0, marginBottom: s(isNextUp ? NEXT_EPISODE_CARD_HEIGHT + 24 : 8) }]}
          >
            <SwipeHint />
          </View>
        )}
        <ContentInfo reel={container} episode={episode} styling={styling} />
      </View>
    </View>
  )
})

/** Places an element above the reel's texts, however many lines they have. */
const ABOVE_TEXTS = { position: 'absolute', right: 0, bottom: '100%' } as const

type CentreProps = { item: ReelsFeedItem; hasFailed: boolean; isPaused: boolean; iconColor: string }

function Centre({ item, hasFailed, isPaused, iconColor }: CentreProps) {
  if (hasFailed || item.hasFailed)
    return (
      <div className="reel-centre">
        <Text testID="verticalreels_error_text_label" style={{ color: '#fff', fontSize: getFontSize('text-base') }}>
          {getTranslation('error')}
        </Text>
      </div>
    )
  if (item.episodes.length === 0)
    return (
      <div className="reel-centre" data-testid="verticalreels_loader_view_container">
        <ActivityIndicator color="white" />
      </div>
    )
  return (
    isPaused && (
      <div className="reel-centre" data-testid="verticalreels_paused_icon">
        <Icon icon={faPlay} color={iconColor} size={s(80)} />
      </div>
    )
  )
}

function usePositionSamples(
  { container }: ReelsFeedItem,
  episodeId: string | undefined,
  handle: RefObject<PlayerHandle | null>,
): void {
  useEffect(() => {
    if (episodeId === undefined) return
    const timer = setInterval(() => {
      const { currentTime = 0, duration = 0 } = handle.current ?? {}
      if (duration > 0)
        verticalReelsStore.getState().setEpisodeProgress(container._id, episodeId, currentTime, duration)
    }, SAMPLE_MS)
    return () => clearInterval(timer)
  }, [container._id, episodeId, handle])
}
