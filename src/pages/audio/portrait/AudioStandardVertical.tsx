// The audio player of phones: the player, the units of the collection and other collections on one page that scrolls.
import { useRef } from 'react'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { OverlayHost } from '../../../kit/focus/Overlay'
import { View } from '../../../kit/focus/primitives'
import { type ScrollHandle, ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import type { AudioLayoutProps } from '../screen/layoutProps'
import { AUDIO_PLAYER_MODAL_HOST } from '../screen/modalHost'
import { MoreCollections } from './MoreCollections'
import { PlayerColumn, PortraitBackdrop, usePortraitPlayer } from './PlayerColumn'
import { PlayerStickyBar } from './PlayerStickyBar'
import { UnitList } from './UnitList'

/**
 * The page and the player work together in both directions: scrolling feeds `player.onScroll`,
 * which decides on the sticky bar, and a press on that bar or a chosen unit scrolls back to the
 * player.
 */
export function AudioStandardVertical(props: AudioLayoutProps) {
  const { styling } = props
  const page = useRef<ScrollHandle>(null)
  // The ref is still empty in the first render. That is fine, because `scrollToTop` reads it only
  // when it is called.
  const player = usePortraitPlayer(props, page)
  const { ui, columnTop, scrollToTop } = player
  // The type and the state can be missing while nothing is loaded, so the sections below check for
  // them first. Radio has no list of units and therefore no padding at the end.
  const { audioType: type, contentState, moreData } = ui
  // The sticky bar and the host of the overlays stand outside the scroll view, so they keep their
  // place while the page moves. They come after it, so that they lie on top.
  return (
    <View
      testID="audio_portrait_view_container"
      style={{ flex: 1, paddingBottom: useSafeAreaInsets().bottom, backgroundColor: '#000' }}
    >
      <PortraitBackdrop ui={ui} />
      <ScrollView
        ref={page}
        testID="audio_portrait_page"
        ignoresFocusOnTouch
        onScroll={player.onScroll}
        style={{ flex: 1, overscrollBehavior: type === 'Radio' ? 'none' : undefined }}
        contentContainerStyle={{ paddingTop: columnTop, paddingBottom: type === 'Radio' ? 0 : s(20) }}
      >
        <PlayerColumn styling={styling} player={player} />
        {type && type !== 'Radio' && contentState && (
          <UnitList type={type} state={contentState} onChosen={scrollToTop} />
        )}
        {type && moreData.length > 0 && <MoreCollections type={type} items={moreData} styling={styling} />}
      </ScrollView>
      <PlayerStickyBar {...player.stickyBar} onPress={scrollToTop} />
      <OverlayHost name={AUDIO_PLAYER_MODAL_HOST} />
    </View>
  )
}
