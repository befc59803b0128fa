import type { ReactNode } from 'react'
import { s } from '../../base/app/layout/sizes'
import { getPerfFlags } from '../../base/app/performance/performanceFlags'
import { Pressable } from '../../kit/components/Pressable'
import { View } from '../../kit/focus/primitives'
import type { TileLook } from './look'
import type { BaseTileItem, TileItem, TileProps } from './props'
import { useHeroLink } from './useHeroLink'
import { useTileTestId } from './useTileTestId'

type Props = {
  tile: TileProps<BaseTileItem>
  look: Pick<TileLook, 'box' | 'fill' | 'focusStyles'>
  /** Allows a rail with `link_to_hero` to store the focused item in `contentStore`. */
  supportsHeroLink?: boolean
  /** `label` and `testID` override the values that are derived from the item. */
  label?: string
  testID?: string
  children: ReactNode
}

/** The focusable and pressable box of a tile. */
export function TileBox({ tile, look, supportsHeroLink = true, label, testID, children }: Props) {
  const { item, styling, onPress, onLongPress } = tile
  const { type, focus } = look.focusStyles
  // Whether to clip the image, which would cover the border that replaces a scale animation on weak devices.
  const clipsImage =
    getPerfFlags().focusAnimator === 'border' && type.startsWith('scale') && (focus.borderWidth ?? 0) < s(2)
  const { typeForTestId, normalizedItemTitleForTestId } = useTileTestId(item._contentType, item)
  return (
    <Pressable
      {...useHeroLink(tile, supportsHeroLink && Boolean(styling.content?.link_to_hero))}
      testID={testID ?? `item_${typeForTestId}_${normalizedItemTitleForTestId}`}
      style={clipsImage ? { ...look.box, overflow: 'hidden' } : look.box}
      animatorOptions={look.focusStyles}
      focusOptions={tile.focusOptions}
      hasPreferredFocus={tile.initialFocusToken}
      isFirstRow={tile.isFirstRow}
      isLastRow={tile.isLastRow}
      onPress={() => onPress?.(item._id, item as TileItem)}
      onLongPress={onLongPress && (() => onLongPress(item._id))}
    >
      {/* The tile's accessible name. */}
      <View
        role="img"
        aria-label={label ?? item.name}
        style={look.fill.backgroundColor === 'transparent' ? undefined : look.fill}
      />
      {children}
    </Pressable>
  )
}
