// The panel with the episodes of the playing podcast or feed, over the whole player.
import { useRef } from 'react'
import { isAndroidBased, isPhone, isTvOS, isWeb, isWebTV } from '../../../base/app/device/platform'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { getClientColors } from '../../../base/app/operator/clientColors'
import { useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ButtonStyling } from '../../../kit/components/buttons/buttonLook'
import { ScrollArrows } from '../../../kit/components/scrollArrows/ScrollArrows'
import { ItemSizeEvaluator, type ListHandle } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { hexToRgba } from '../../../kit/styles/colors'
import { audioStore, useAudioStore } from '../../../services/audio/audioStore'
import { unitId } from '../../../services/audio/typeConfig'
import { audioSlotShape } from '../../../services/content/catalogue/audioImages'
import { usePlayerInset } from '../../player/controls/playerInset'
import { feedPanel, podcastPanel } from './episodePanel'
import { PhoneEpisodeTile, PodcastEpisodeTile } from './PodcastEpisodeTile'
import { UnitListPanel } from './UnitListPanel'
import { MAX_ASPECT } from './useImageAspect'

type Props = {
  styling: ButtonStyling
  hideHeader?: boolean
  /** Closes the panel. Also called when an episode is selected. */
  onHide: () => void
  onSelectedItem: (episodeId: string) => void
}

const TEST_IDS = {
  panel: 'podcastepisodes_screen',
  content: 'podcastepisodes_main_view_container',
  back: 'episodes_back_button',
  about: 'podcastepisodes_about_podcast_view_container',
  title: 'podcastepisodes_about_podcast_text_label',
  description: 'podcastepisodes_about_podcast_description_text_label',
  row: 'podcastepisodes_episodes_view_container',
}
const FOCUS_KEYS = { back: 'episodes-back', list: 'episodes-list' }
const MAX_ITEMS_WITHOUT_ARROWS = 5

const imageHeight = () => Math.round(s(isWeb() ? 110 : 100) * MAX_ASPECT)

function readPanel() {
  const { type, contentState = {} } = audioStore.getState()
  const width = Math.round(imageHeight() * MAX_ASPECT)
  const panel = (type === 'Feed' ? feedPanel : podcastPanel)(contentState, width)
  return { ...panel, shape: audioSlotShape(type ?? 'Podcasts', 'next-episode') }
}

export function EpisodesSelection({ styling, hideHeader, onHide, onSelectedItem }: Props) {
  const { aboutKey, description, items, shape } = useMemo(readPanel, [])
  const currentId = useAudioStore(state => unitId(state.contentState?.subItem))
  const list = useRef<ListHandle>(null)
  const margin = usePlayerInset()
  const hasBlur = useStickyPerfFlags().clientBlur && !isAndroidBased() && !isTvOS() && !isWebTV()
  const background = {
    backgroundColor: hexToRgba(getClientColors().player, hasBlur ? 0.3 : 0.6),
    backdropFilter: hasBlur ? 'blur(20px)' : undefined,
  }
  const Tile = isPhone() ? PhoneEpisodeTile : PodcastEpisodeTile
  const initialIndex = Math.max(
    0,
    items.findIndex(({ id }) => id === currentId),
  )

  function choose(id: string): void {
    if (id) onSelectedItem(id)
    onHide()
  }

  return (
    <UnitListPanel
      testIDs={TEST_IDS}
      focusKeys={FOCUS_KEYS}
      title={getTranslation(aboutKey)}
      description={description}
      styling={styling}
      margin={margin}
      background={background}
      hideHeader={hideHeader}
      startsOnBack
      onClose={onHide}
    >
      <ItemSizeEvaluator
        ref={list}
        horizontal
        type="row"
        data={items}
        keyExtractor={({ id }, index) => id || String(index)}
        focusKey={FOCUS_KEYS.list}
        nextFocusUp={FOCUS_KEYS.back}
        trapFocusLeft
        trapFocusRight
        initialFocusIndex={initialIndex}
        initialScrollIndex={initialIndex}
        itemSeperatorSize={s(isWeb() ? 12 : 15)}
        viewportOffset={margin}
        contentContainerStyle={{ paddingHorizontal: margin, paddingTop: s(10) }}
        renderItem={cell => (
          <Tile
            {...cell}
            shape={shape}
            imageH={imageHeight()}
            isCurrent={cell.item.id === currentId}
            onChoose={choose}
          />
        )}
      />
      {items.length > MAX_ITEMS_WITHOUT_ARROWS && (
        <ScrollArrows listRef={list} height={imageHeight()} topOffset={s(10)} />
      )}
    </UnitListPanel>
  )
}
