// An item's menu as a panel at the right edge. The left key closes it, as the back key does.
import { useRef } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { Pressable } from '../../components/Pressable'
import { FocusPressable } from '../../focus/FocusPressable'
import { getLastDirection, runUserAction } from '../../focus/focus'
import { BLOCKED_DIRECTION } from '../../focus/focusKeys'
import { View } from '../../focus/primitives'
import { getFocusStylesWithOverride } from '../../styles/focusStyles'
import { ModalShell } from '../ModalShell'
import type { ItemAction, ItemActionsProps } from './itemActions'
import { ActionContent, itemActionLabel, MenuHeader, menuColorsOf } from './menuComponents'

const WIDTH = 300
const PADDING = 16
const CLOSE_KEY = 'item-actions-drawer-close'

export function ItemActionsDrawer({ header, actions, styling, onPressClose }: ItemActionsProps) {
  const { color, backgroundColor } = menuColorsOf(styling)
  // A second press while the drawer is closing mustn't repeat the action.
  const hasChosen = useRef(false)
  const select = ({ keepOpen, onPress }: ItemAction) => {
    if (keepOpen) return onPress()
    if (hasChosen.current) return
    hasChosen.current = true
    onPress()
    onPressClose()
  }
  return (
    <ModalShell onClose={onPressClose} placement="right" bypassPlayerPortal>
      <View style={{ width: s(WIDTH), height: '100%', paddingVertical: s(PADDING), backgroundColor }}>
        <MenuHeader
          header={header}
          color={color}
          titleTestID="item_actions_drawer_title"
          style={{ paddingHorizontal: s(PADDING), gap: s(10) }}
          imageStyle={{ height: Math.round((s(WIDTH - 2 * PADDING) * 9) / 16), borderRadius: s(6) }}
          subtitle={{ fontSize: getFontSize('text-xs'), marginTop: s(3) }}
        />
        {actions.map((action, index) => (
          <DrawerActionRow
            key={action.testID ?? action.labelKey}
            action={action}
            index={index}
            isLast={index === actions.length - 1}
            titleColor={color}
            onSelect={() => select(action)}
          />
        ))}
        <FocusPressable
          testID="item_actions_drawer_close_sentinel"
          accessibilityLabel={getTranslation('close')}
          focusOptions={{ focusKey: CLOSE_KEY }}
          disableFocusOnMouseOver
          style={{ position: 'absolute', left: 0, top: '50%', width: 1, height: 1, opacity: 0 }}
          // As an action of the viewer, because OK does nothing right after a dialog has closed by itself.
          onFocus={() => getLastDirection() === 'left' && runUserAction(onPressClose)}
          onPress={onPressClose}
        />
      </View>
    </ModalShell>
  )
}

type RowProps = { action: ItemAction; index: number; isLast: boolean; titleColor: string; onSelect: () => void }

const rowKey = (index: number) => `item-actions-row-${index}`

function DrawerActionRow({ action, index, isLast, titleColor, onSelect }: RowProps) {
  return (
    <Pressable
      testID={action.testID ?? `item_actions_drawer_row_${index}`}
      accessibilityLabel={itemActionLabel(action)}
      animatorOptions={getFocusStylesWithOverride('Buttons')}
      forbidScaleAnimation
      hasPreferredFocus={index === 0}
      // Without explicit targets, up and down could reach the invisible element that closes the drawer.
      focusOptions={{
        focusKey: rowKey(index),
        nextFocusUp: index > 0 ? rowKey(index - 1) : BLOCKED_DIRECTION,
        nextFocusDown: isLast ? BLOCKED_DIRECTION : rowKey(index + 1),
        nextFocusLeft: CLOSE_KEY,
        guarded: action.danger,
      }}
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        gap: s(10),
        paddingVertical: s(10),
        paddingHorizontal: s(PADDING),
      }}
      onPress={onSelect}
    >
      <ActionContent action={action} color={titleColor} glyphWidth={26} glyphSize="text-base" labelSize="text-sm" />
    </Pressable>
  )
}
