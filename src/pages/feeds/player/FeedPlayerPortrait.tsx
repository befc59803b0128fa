// The feed player on phones.

import { useCallback, useRef } from 'react'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { type CellInfo, ItemSizeEvaluator, type ListHandle } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { OverlayHost } from '../../../kit/focus/Overlay'
import { View } from '../../../kit/focus/primitives'
import { onSelectedItem } from '../../../services/audio/skip'
import type { FeedEpisode } from '../../../services/feeds/feed'
import { PlayerColumn, PortraitBackdrop, usePortraitPlayer } from '../../audio/portrait/PlayerColumn'
import { PlayerStickyBar } from '../../audio/portrait/PlayerStickyBar'
import type { AudioLayoutProps } from '../../audio/screen/layoutProps'
import { AUDIO_PLAYER_MODAL_HOST } from '../../audio/screen/modalHost'
import { EpisodeTile } from './EpisodeTile'

/**
 * One shared array, so the list gets the same `data` object on each render while there are no
 * episodes; an inline `[]` would be a new one every time.
 */
const NO_EPISODES: readonly FeedEpisode[] = []

/**
 * The player column is the list's header, so it scrolls away with the episodes, while the
 * backdrop, the sticky bar and the modal host sit outside the list.
 */
export function FeedPlayerPortrait(props: AudioLayoutProps) {
  const { styling } = props
  const list = useRef<ListHandle>(null)
  // The hook gets the same ref that is attached to the list below. Its `onScroll` has to be passed
  // to that list too.
  const player = usePortraitPlayer(props, list)
  const { ui, columnTop, scrollToTop } = player
  // This is a cast and not a check: it relies on the content state holding a feed, whose sub-items
  // are episodes.
  const episodes = ui.contentState?.subItems as readonly FeedEpisode[] | undefined
  const color = styling.texts?.subtext_color
  // Memoized so that the list gets a new renderer only when the colour or `scrollToTop` changes.
  const renderItem = useCallback(
    ({ item, index }: CellInfo<FeedEpisode>) => (
      <EpisodeTile
        item={item}
        index={index}
        descriptionColor={color}
        onPress={entryId => {
          // The pressed tile may be far down the list, so the page scrolls back up to the player
          // after the selection.
          onSelectedItem(entryId)
          scrollToTop()
        }}
      />
    ),
    [color, scrollToTop],
  )
  return (
    <View testID="audio_portrait_view_container" style={{ flex: 1, minHeight: 0, backgroundColor: '#000' }}>
      <PortraitBackdrop ui={ui} />
      <ItemSizeEvaluator
        ListHeaderComponent={
          <View style={{ paddingTop: columnTop }}>
            <PlayerColumn styling={styling} player={player} />
          </View>
        }
        ref={list}
        data={episodes ?? NO_EPISODES}
        keyExtractor={({ entryId }) => entryId}
        renderItem={renderItem}
        itemSeperatorSize={8}
        onScroll={player.onScroll}
        contentContainerStyle={{ paddingBottom: s(20) + useSafeAreaInsets().bottom }}
      />
      <PlayerStickyBar {...player.stickyBar} onPress={scrollToTop} />
      <OverlayHost name={AUDIO_PLAYER_MODAL_HOST} />
    </View>
  )
}
