// One cell of the reels player: an episode's picture, with all that belongs to it.
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { type RefObject, useEffect, useLayoutEffect, useState } from 'react'
import { getFontSize } from '../../app/layout/fontSize'
import { useSafeAreaInsets } from '../../app/layout/insets'
import { memo } from '../../app/layout/layoutMemo'
import { s } from '../../app/layout/sizes'
import { isFeatureEnabled } from '../../app/operator/features'
import { useDeviceStore } from '../../app/stores/deviceStore'
import { getTranslation } from '../../app/texts/texts'
import { Icon } from '../../components/icons/Icon'
import { Text } from '../../components/texts/Text'
import { onPressShare } from '../../details/service/shareItem'
import { ActivityIndicator, StyleSheet, View } from '../../focus/primitives'
import type { PlayerHandle } from '../../player/service/engine/playerHandle'
import { favoriteStatus, manageFavorite } from '../../profiles/service/lists/favorites'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
import { useIconStyles } from '../../styles/elementStyles'
import { getEpisodeShareTarget, isSeries } from '../service/episodes'
import type { ReelsFeedItem } from '../service/reel'
import { verticalReelsStore } from '../service/reelsStore'
import { useEpisodeResume } from '../service/useEpisodeResume'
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
  /** It is the one in view. */
  isActive: boolean
  /** Something lies over it, or the application is in the background. */
  isCovered: boolean
  /** It has an engine, because it is in view or may be next. */
  isLoaded: boolean
  /** Tells how to go on. */
  hasHint: boolean
  styling: PlayerDescriptor | undefined
  /** Of the cell in view. */
  activeHandle: RefObject<PlayerHandle | null>
  /** Gives whether something follows. */
  onVideoEnded: () => boolean
}

export const VerticalReelsPage = memo(function VerticalReelsPage(props: Props) {
  const { item, isActive, isCovered, isLoaded, hasHint, styling, activeHandle, onVideoEnded } = props
  const { container, episodes, key } = item
  const { episode, position } = useEpisodeResume({ item, isActive })
  const episodeId = episode?._id

  // Why it stands still until a touch. What the viewer hasn't wanted is over once the reel comes to the front again.
  const [stop, setStop] = useState<'wanted' | 'unwanted'>()
  const isPaused = stop !== undefined || isCovered
  const [failed, setFailed] = useState<string>()
  const hasFailed = failed !== undefined && failed === episodeId
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  // What failed while it loaded ahead is tried again when the viewer comes to it, who sees nothing of that. So is what
  // failed for want of a connection.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useLayoutEffect(() => {
    if (isActive && !isCovered) setFailed(undefined)
  }, [isActive, isCovered, isOnline])
  useLayoutEffect(() => {
    if (!isActive || isCovered) setStop(stop => (isActive && stop === 'wanted' ? stop : undefined))
  }, [isActive, isCovered])

  const isNextUp = useIsNextUpVisible(item, isActive)
  const [hearts, setHearts] = useState(0)
  const onTap = useDoubleTap(
    () => (hasFailed ? setFailed(undefined) : setStop(stop => (stop ? undefined : 'wanted'))),
    () => {
      if (!isFeatureEnabled('favorites')) return
      if (!favoriteStatus(container)) manageFavorite({ item: container })
      setHearts(count => count + 1)
    },
  )
  useSamples(item, isActive ? episodeId : undefined, activeHandle)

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
          onEnded={() => onVideoEnded() || setStop('wanted')}
          onStopped={() => setStop('unwanted')}
          onPlaying={() => setStop(undefined)}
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

/** However many lines they have. */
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

/** Notes four times a second how far the episode in view has come. Nothing here is drawn anew for that. */
function useSamples(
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
