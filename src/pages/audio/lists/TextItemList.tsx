// A panel of cards without images.

import { s } from '../../../base/app/layout/sizes'
import { getClientColors } from '../../../base/app/operator/clientColors'
import type { ButtonStyling } from '../../../kit/components/buttons/buttonLook'
import { Pressable } from '../../../kit/components/Pressable'
import { ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import { hexToRgba } from '../../../kit/styles/colors'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { useIsOfflineAndNotCached } from '../../../services/downloads/cachedItems'
import { PlayerText } from '../../player/PlayerText'
import { SECONDARY_TEXT_COLOR, UnitListPanel } from './UnitListPanel'
import './TextItemList.css'

export type ChapterEntry = {
  id: string
  title: string
  duration?: string
  description?: string
  /** The key under which the item is downloaded. */
  itemId?: string
}

type Props = {
  aboutTitle: string
  aboutDescription: string
  items: readonly ChapterEntry[]
  currentItemId?: string
  styling: ButtonStyling
  horizontalMargin: number
  onSelectItem: (id: string) => void
  /** Closes the panel. Also called when an item is selected. */
  onClose: () => void
}

const TEST_IDS = {
  panel: 'text_item_list_screen',
  content: 'text_item_list_content',
  back: 'text_item_list_back_button',
  title: 'text_item_list_about_title',
  description: 'text_item_list_about_description',
}
const FOCUS_KEYS = { back: 'text-item-list-back', list: 'text-item-list' }
const CARD_WIDTH = 221

export function TextItemList(props: Props) {
  const { aboutTitle, aboutDescription, items, currentItemId, styling, horizontalMargin, onSelectItem, onClose } = props
  const height = s(items.some(({ description }) => description) ? 184 : 40)
  const initialIndex = Math.max(
    0,
    items.findIndex(({ id }) => id === currentItemId),
  )
  return (
    <UnitListPanel
      testIDs={TEST_IDS}
      focusKeys={FOCUS_KEYS}
      title={aboutTitle}
      description={aboutDescription}
      styling={styling}
      margin={horizontalMargin}
      background={{ backgroundColor: hexToRgba(getClientColors().player, 0.6) }}
      onClose={onClose}
    >
      <ItemSizeEvaluator
        horizontal
        type="row"
        data={items}
        keyExtractor={({ id }) => id}
        focusKey={FOCUS_KEYS.list}
        nextFocusUp={FOCUS_KEYS.back}
        trapFocusDown
        trapFocusLeft
        trapFocusRight
        initialFocusIndex={initialIndex}
        initialScrollIndex={initialIndex}
        itemSize={s(CARD_WIDTH)}
        itemSeperatorSize={s(12)}
        viewportOffset={horizontalMargin}
        contentContainerStyle={{ paddingHorizontal: horizontalMargin, paddingVertical: s(10) }}
        renderItem={({ item, index }) => (
          <TextItemCard
            item={item}
            focusKey={`text-item-${index}`}
            height={height}
            isActive={item.id === currentItemId}
            onPress={() => {
              onSelectItem(item.id)
              onClose()
            }}
          />
        )}
      />
    </UnitListPanel>
  )
}

type CardProps = { item: ChapterEntry; focusKey: string; height: number; isActive: boolean; onPress: () => void }

function TextItemCard({ item, focusKey, height, isActive, onPress }: CardProps) {
  const focusStyle = useFocusStyles({ elementType: 'Players' })
  const isUnavailable = useIsOfflineAndNotCached(item.itemId)
  const { backgroundColor: activeColor, textColor } = focusStyle.focus
  // An active card has the theme's colours for the focus.
  const [titleColor, secondaryColor] =
    isActive && textColor ? [textColor, textColor] : ['#ffffff', SECONDARY_TEXT_COLOR]
  return (
    <Pressable
      testID="text_item_card_action"
      className="text-item-card"
      aria-current={isActive || undefined}
      focusOptions={{ focusKey }}
      animatorOptions={focusStyle}
      onPress={isUnavailable ? undefined : onPress}
      style={{
        width: s(CARD_WIDTH),
        height,
        fontSize: s(15),
        gap: s(8),
        padding: s(12),
        borderRadius: s(8),
        backgroundColor: (isActive && activeColor) || 'rgba(255, 255, 255, 0.15)',
        opacity: isUnavailable ? 0.5 : 1,
      }}
    >
      <View style={{ flexDirection: 'row', alignItems: 'baseline', gap: s(8) }}>
        <PlayerText
          testID="text_item_card_title"
          size="text-sm"
          bold
          numberOfLines={2}
          style={{ flex: 1, color: titleColor }}
        >
          {item.title}
        </PlayerText>
        {item.duration && (
          <PlayerText testID="text_item_card_duration" size="text-xxs" style={{ color: secondaryColor }}>
            {item.duration}
          </PlayerText>
        )}
      </View>
      {item.description && (
        <PlayerText
          testID="text_item_card_description"
          size="text-xs"
          numberOfLines={12}
          style={{ flexShrink: 1, color: secondaryColor }}
        >
          {item.description}
        </PlayerText>
      )}
    </Pressable>
  )
}
