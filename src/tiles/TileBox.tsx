import type { ReactNode } from 'react'
import { s } from '../app/layout/sizes'
import { getPerfFlags } from '../app/performance/performanceFlags'
import { Pressable } from '../components/Pressable'
import { View } from '../focus/primitives'
import type { TileLook } from './tileLook'
import type { TileItem, TileProps, TileSubject } from './tileProps'
import { useHeroLink } from './useHeroLink'
import { useTileTestId } from './useTileTestId'

type Props = {
  tile: TileProps<TileSubject>
  look: Pick<TileLook, 'box' | 'fill' | 'focusStyles'>
  /** Whether the hero follows it, if its element asks for that. */
  leadsHero?: boolean
  /** In place of those that follow from the item. */
  label?: string
  testID?: string
  children: ReactNode
}

/** What takes the focus and the presses of a tile of any kind. The style sheet shows the focus: nothing is redrawn. */
export function TileBox({ tile, look, leadsHero = true, label, testID, children }: Props) {
  const { item, styling, onPress, onLongPress } = tile
  const { type, focus } = look.focusStyles
  // A weak device shows a border where the theme has tiles grow. The picture, as large as the box, would cover it.
  const needsRoom =
    getPerfFlags().focusAnimator === 'border' && type.startsWith('scale') && (focus.borderWidth ?? 0) < s(2)
  const { typeForTestId, normalizedItemTitleForTestId } = useTileTestId(item._contentType, item)
  return (
    <Pressable
      {...useHeroLink(tile, leadsHero && Boolean(styling.content?.link_to_hero))}
      testID={testID ?? `item_${typeForTestId}_${normalizedItemTitleForTestId}`}
      style={needsRoom ? { ...look.box, overflow: 'hidden' } : look.box}
      animatorOptions={look.focusStyles}
      focusOptions={tile.focusOptions}
      hasPreferredFocus={tile.initialFocusToken}
      isFirstRow={tile.isFirstRow}
      isLastRow={tile.isLastRow}
      onPress={() => onPress?.(item._id, item as TileItem)}
      onLongPress={onLongPress && (() => onLongPress(item._id))}
    >
      {/* Its name. The marks and texts on the picture are read out after it. */}
      <View
        role="img"
        aria-label={label ?? item.name}
        style={look.fill.backgroundColor === 'transparent' ? undefined : look.fill}
      />
      {children}
    </Pressable>
  )
}
