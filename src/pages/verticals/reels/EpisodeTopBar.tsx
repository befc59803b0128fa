// Shows which episode of a series is playing, and opens the list of episodes.
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { rectangleHistory } from '../../../kit/components/icons/glyphs'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { isSeries } from '../../../services/verticals/episodes'
import type { ReelsFeedItem } from '../../../services/verticals/reel'
import {
  EPISODE_DOT_ACTIVE_WIDTH,
  EPISODE_DOT_GAP,
  EPISODE_DOT_SIZE,
  REELS_WHITE,
} from '../../../services/verticals/reelsLook'
import { useVerticalReelsStore } from '../../../services/verticals/reelsStore'
import { useAccentColor } from './accentColor'
import { TOP_TABS_HEIGHT } from './TopTabs'

type Props = {
  topInset: number
  /** The visible cell. */
  item: ReelsFeedItem | undefined
}

export function EpisodeTopBar({ topInset, item }: Props) {
  const playing = useVerticalReelsStore(state => state.episodeByCell.get(item?.key ?? ''))
  const openEpisodesSheet = useVerticalReelsStore(state => state.openEpisodesSheet)
  const accentColor = useAccentColor()
  if (!item || !isSeries(item.container)) return null
  const all = item.container.contentItems ?? []
  const current = Math.max(
    all.findIndex(({ _id }) => _id === playing),
    0,
  )
  return (
    <View
      pointerEvents="box-none"
      style={{
        position: 'absolute',
        top: topInset + s(TOP_TABS_HEIGHT),
        right: s(16),
        left: s(16),
        height: s(30),
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: 'space-between',
        gap: s(11),
      }}
    >
      <View pointerEvents="none" style={{ flex: 1, flexDirection: 'row', alignItems: 'center', gap: s(11) }}>
        <View style={{ flexShrink: 1, flexDirection: 'row', overflow: 'hidden' }}>
          {all.map(({ _id }, index) => (
            <View
              key={_id}
              testID="verticals_episode_dot"
              style={{
                width: s(index === current ? EPISODE_DOT_ACTIVE_WIDTH : EPISODE_DOT_SIZE),
                height: s(EPISODE_DOT_SIZE),
                marginRight: s(EPISODE_DOT_GAP),
                borderRadius: s(EPISODE_DOT_SIZE),
                backgroundColor: index === current ? REELS_WHITE : 'rgba(255,255,255,0.25)',
              }}
            />
          ))}
        </View>
        <Text
          testID="verticals_episode_counter_text_label"
          style={{ flexShrink: 0, color: REELS_WHITE, fontSize: getFontSize('text-xxs'), fontWeight: 700 }}
        >
          {`${getTranslation('episode_abbreviated')} ${current + 1} / ${all.length}`}
        </Text>
      </View>
      <Pressable
        {...a11yProps(['verticals', 'episodes', 'open', 'button'])}
        focusable={false}
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          gap: s(4),
          height: '100%',
          paddingHorizontal: s(8),
          borderRadius: s(4),
          backgroundColor: accentColor,
        }}
        onPress={openEpisodesSheet}
      >
        <Icon icon={rectangleHistory} color={REELS_WHITE} size={s(14)} />
        <Text style={{ color: REELS_WHITE, fontSize: getFontSize('text-xs'), fontWeight: 700 }}>
          {getTranslation('episodes')}
        </Text>
      </Pressable>
    </View>
  )
}
