// The panel in which the viewer chooses another episode, lesson or short.
import { useCallback, useEffect, useRef, useState } from 'react'
import { isBrowser, isPhone } from '../../../../base/app/device/platform'
import { displayItemNumber } from '../../../../base/app/items/itemNumbers'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { useMemo } from '../../../../base/app/layout/layoutMemo'
import { getPlayerHeight, getPlayerWidth, s } from '../../../../base/app/layout/sizes'
import { getClientColors } from '../../../../base/app/operator/clientColors'
import { getTranslation } from '../../../../base/app/texts/texts'
import type { PlayerDescriptor } from '../../../../base/schemas/descriptor/player'
import { Image } from '../../../../kit/components/images/Image'
import { ScrollArrows } from '../../../../kit/components/scrollArrows/ScrollArrows'
import { ItemSizeEvaluator, type ListHandle } from '../../../../kit/focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../../../kit/focus/primitives'
import { hexToRgba } from '../../../../kit/styles/colors'
import { getGlobalStyles } from '../../../../kit/styles/globalStyles'
import { usePlayerInset } from '../../controls/playerInset'
import { OverlayButton } from '../../overlays/OverlayButton'
import { PlayerText } from '../../PlayerText'
import { PanelButton, PanelFrame } from '../PanelFrame'
import { MiniTiles, TILES_FOCUS_KEY } from './MiniTiles'
import { getMiniListContent } from './miniListContent'
import { useMiniSeasons } from './useMiniSeasons'

const CHIPS_FOCUS_KEY = 'seasons-selector'
const CLOSE_FOCUS_KEY = 'close-btn'
/** The delay before the text above the tiles follows the focus. */
const FOCUS_DEBOUNCE_MS = 250

type Props = {
  type: string
  styling: PlayerDescriptor
  onHide: () => void
  /** `choose` writes the chosen item into the navigation state. */
  onChoose: (choose: () => void) => void
}

export function MiniList({ type, styling, onHide, onChoose }: Props) {
  const hasSeasons = type === 'Series'
  const { seasons, selectedSeasonIndex, selectedVisibleIndex, selectVisible } = useMiniSeasons(hasSeasons)
  const content = useMemo(() => getMiniListContent(type, selectedSeasonIndex, !isPhone()), [type, selectedSeasonIndex])
  const [hoveredIndex, hover] = useMiniHover(content)
  const select = useCallback((index: number) => onChoose(() => content.choose(index)), [onChoose, content])
  const about = content.about?.(hoveredIndex)
  const inset = usePlayerInset()
  const chips = useRef<ListHandle>(null)
  const size = { width: getPlayerWidth('screen'), height: getPlayerHeight('screen') }
  const background =
    content.background && getCorrectStoragePrefix({ imageUrl: content.background, contentType: type, ...size })
  const selected = { backgroundColor: getGlobalStyles().getSelected('Menus').background_color }

  return (
    <PanelFrame
      testID="player_mini_list"
      aria-label={getTranslation(type === 'Courses' ? 'lessons' : hasSeasons ? 'episodes' : type.toLowerCase())}
      onClose={onHide}
      style={{ paddingBottom: s(24), backgroundColor: '#00000099' }}
    >
      <Image uri={background} style={[StyleSheet.absoluteFill, { width: '100%', height: '100%' }]} />
      <View
        pointerEvents="none"
        style={[StyleSheet.absoluteFill, { backgroundColor: hexToRgba(getClientColors().player, 0.6) }]}
      />
      <View style={{ flex: 1, minHeight: 0 }}>
        <PanelButton
          testID="player_mini_list_close_button"
          focusOptions={{ focusKey: CLOSE_FOCUS_KEY, nextFocusDown: hasSeasons ? CHIPS_FOCUS_KEY : TILES_FOCUS_KEY }}
          hasPreferredFocus
          onPress={onHide}
          style={{ marginTop: s(34), marginBottom: s(16), marginLeft: inset }}
        />
      </View>
      {about && (
        <View style={{ maxWidth: s(640), marginHorizontal: inset, marginBottom: s(hasSeasons ? 20 : 30) }}>
          <PlayerText size="text-2xl" bold numberOfLines={1}>
            {about.title}
          </PlayerText>
          <PlayerText size="text-lg" numberOfLines={3} style={{ marginTop: s(8), color: '#e3e2e6' }}>
            {about.description}
          </PlayerText>
        </View>
      )}
      {hasSeasons && (
        <View className="rail-hover-wrapper" style={{ marginBottom: s(12) }}>
          <ItemSizeEvaluator
            ref={chips}
            horizontal
            data={seasons}
            focusKey={CHIPS_FOCUS_KEY}
            nextFocusUp={CLOSE_FOCUS_KEY}
            nextFocusDown={TILES_FOCUS_KEY}
            trapFocusLeft
            trapFocusRight
            initialScrollIndex={selectedVisibleIndex}
            initialFocusIndex={selectedVisibleIndex}
            itemSeperatorSize={s(12)}
            viewportOffset={inset}
            contentContainerStyle={{ paddingHorizontal: inset }}
            renderItem={({ item, index }) => (
              <OverlayButton
                styling={styling}
                label={`${getTranslation('season')} ${displayItemNumber(item.number, index)}`}
                aria-pressed={index === selectedVisibleIndex}
                focusOptions={{ focusKey: `${CHIPS_FOCUS_KEY}-${index}` }}
                onPress={() => selectVisible(index)}
                style={[{ borderRadius: s(5) }, index === selectedVisibleIndex && selected]}
              />
            )}
          />
          {seasons.length > 3 && <ScrollArrows listRef={chips} extraLeftMargin={10} extraRightMargin={10} />}
        </View>
      )}
      <MiniTiles
        key={selectedSeasonIndex}
        {...content}
        titleLines={type === 'Shorts' ? 2 : 1}
        hasDescriptions={type !== 'Shorts'}
        nextFocusUp={hasSeasons ? CHIPS_FOCUS_KEY : CLOSE_FOCUS_KEY}
        inset={inset}
        onSelect={select}
        onHover={hover}
      />
    </PanelFrame>
  )
}

type Hover = (index: number | undefined) => void

/**
 * The tile index for the text above the tiles, and its debounced setter. In a desktop browser, a tile that loses the
 * focus no longer counts as hovered.
 */
function useMiniHover(list: { startIndex: number }): [index: number | undefined, hover: Hover] {
  const [hovered, setHovered] = useState<{ list: object; index: number | undefined }>()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  const hover: Hover = useCallback(
    index => {
      if (index === undefined && !isBrowser()) return
      clearTimeout(timer.current)
      timer.current = setTimeout(setHovered, FOCUS_DEBOUNCE_MS, { list, index })
    },
    [list],
  )
  if (hovered?.list === list) return [hovered.index, hover]
  return [isBrowser() ? undefined : list.startIndex, hover]
}
