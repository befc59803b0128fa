// The episodes of the visible reel, which is paused while they are shown.
import { type RefObject, useLayoutEffect, useRef } from 'react'
import { formatDurationCompact } from '../../../base/app/items/duration'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { BottomSheet } from '../../../kit/modals/BottomSheet'
import { DialogTexts } from '../../../kit/modals/DialogLayer'
import { withAlpha } from '../../../kit/styles/colors'
import { type ProgressStyle, useProgressStyles } from '../../../kit/styles/elementStyles'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import { watchingStatus } from '../../../services/profiles/lists/watchings'
import {
  buildEpisodeProgressMap,
  computeProgressFraction,
  getEpisodeHeading,
  getEpisodeImageUrl,
  getEpisodeNumber,
} from '../../../services/verticals/episodes'
import type { Reel, ReelEpisode, ReelsFeedItem } from '../../../services/verticals/reel'
import { REELS_HINT_WHITE, REELS_WHITE } from '../../../services/verticals/reelsLook'
import { useVerticalReelsStore } from '../../../services/verticals/reelsStore'
import { useAccentColor } from './accentColor'

const HEIGHT_SHARE = 0.85

type Props = {
  item: ReelsFeedItem
  styling: PlayerDescriptor | undefined
  playerRef: RefObject<PlayerHandle | null>
}

export function EpisodesBottomSheet({ item, styling, playerRef }: Props) {
  const { container, episodes, key } = item
  const { setEpisode, closeEpisodesSheet } = useVerticalReelsStore.getState()
  const current = useVerticalReelsStore(state => state.episodeByCell.get(key))
  const entry = useProfileStore(() => watchingStatus(container))
  const storedProgress = buildEpisodeProgressMap(entry)
  const progress = useProgressStyles({ overrides: styling?.override?.progress ?? {} })
  const modal = styling?.components?.modal?._id
  const { currentTime: position = 0, duration = 0 } = playerRef.current ?? {}

  const rows = useRef<HTMLDivElement>(null)
  // Scrolls to the current episode.
  useLayoutEffect(() => {
    const list = rows.current?.parentElement
    const row = rows.current?.querySelector<HTMLElement>('[aria-current="true"]')
    if (list && row) list.scrollTop = row.offsetTop - (list.clientHeight - row.offsetHeight) / 2
  }, [])

  return (
    <BottomSheet
      dismissible
      hasFixedHeight
      heightShare={HEIGHT_SHARE}
      backgroundColor={modal ? getGlobalStyles().getModal(modal).background_color : '#121212'}
      onClose={closeEpisodesSheet}
    >
      <View ref={rows} testID="verticals_episodes_sheet" style={{ paddingBottom: s(12) }}>
        <DialogTexts style={{ gap: s(2), paddingHorizontal: s(16), paddingBottom: s(12) }}>
          <Text style={{ color: REELS_WHITE, fontSize: getFontSize('text-lg'), fontWeight: 700 }}>
            {getTranslation('episodes')}
          </Text>
          <Text style={{ color: REELS_HINT_WHITE, fontSize: getFontSize('text-xs') }}>
            {`${episodes.length} ${getTranslation('episodes')}`}
          </Text>
        </DialogTexts>
        {episodes.map((episode, index) => {
          const isCurrent = episode._id === current
          return (
            <EpisodeRow
              key={episode._id}
              reel={container}
              episode={episode}
              index={index}
              isCurrent={isCurrent}
              fraction={computeProgressFraction(
                isCurrent ? { position, duration } : storedProgress.get(Number(getEpisodeNumber(container, episode))),
              )}
              progress={progress}
              onPress={() => {
                setEpisode(key, episode._id)
                closeEpisodesSheet()
              }}
            />
          )
        })}
      </View>
    </BottomSheet>
  )
}

type RowProps = {
  reel: Reel
  episode: ReelEpisode
  index: number
  isCurrent: boolean
  /** From 0 to 1. */
  fraction: number
  progress: ProgressStyle
  onPress: () => void
}

function EpisodeRow({ reel, episode, index, isCurrent, fraction, progress, onPress }: RowProps) {
  const length = episode.duration ? formatDurationCompact(episode.duration) : ''
  const accent = withAlpha(useAccentColor(), 0.12)
  const size = { width: s(104), height: s(58) }
  const imageUrl = getEpisodeImageUrl(reel, episode, size)
  return (
    <Pressable
      {...a11yProps(['verticals', 'episodes', 'row', index])}
      focusable={false}
      aria-current={isCurrent}
      style={{
        paddingHorizontal: s(16),
        paddingVertical: s(8),
        backgroundColor: isCurrent ? accent : undefined,
      }}
      onPress={onPress}
    >
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: s(12) }}>
        <View style={{ ...size, borderRadius: s(2), overflow: 'hidden', backgroundColor: 'rgba(0,0,0,0.4)' }}>
          {imageUrl && <Image uri={imageUrl} loading="lazy" style={size} />}
          <View style={{ position: 'absolute', right: 0, bottom: 0, left: 0, height: '50%', backgroundImage: SHADE }} />
        </View>
        <View style={{ flex: 1, gap: s(4) }}>
          <Text numberOfLines={1} style={{ color: REELS_WHITE, fontSize: getFontSize('text-lg'), fontWeight: 700 }}>
            {getEpisodeHeading(reel, episode)}
          </Text>
          {length && <Text style={{ color: REELS_WHITE, fontSize: getFontSize('text-xs') }}>{length}</Text>}
        </View>
      </View>
      {progress.showProgress && fraction > 0 && (
        <View
          testID={`verticals_episodes_progress_${index}`}
          style={{
            height: s(4),
            marginTop: s(8),
            borderRadius: s(2),
            overflow: 'hidden',
            backgroundColor: progress.base,
          }}
        >
          <View style={{ width: `${100 * fraction}%`, height: '100%', backgroundColor: progress.progress }} />
        </View>
      )}
    </Pressable>
  )
}

const SHADE = 'linear-gradient(rgba(0, 0, 0, 0) 50%, #000)'
