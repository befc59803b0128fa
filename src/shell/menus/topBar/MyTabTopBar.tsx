// A centred row of menu buttons, which scrolls if it is too long.
import { useLayoutEffect, useRef, useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { MenuItemIcon } from '../../../kit/components/icons/MenuItemIcon'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { type ScrollHandle, ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { onPress } from '../../../services/menus/press'
import { computeActiveScrollOffset } from '../activeEntry'
import type { MenuButtonItem } from '../buttons'
import { MenuEntryPressable } from '../MenuEntryPressable'
import { useMenuEntryStyles } from '../useMenuEntryStyles'
import { computeCenterPad, computeScrollPointerEvents, TOP_BAR_NEXT_FOCUS_DOWN } from './topBarRow'

type Props = { buttons: readonly MenuButtonItem[]; activeMenu: string | undefined; leftOffset: number; width: number }

export function MyTabTopBar({ buttons, activeMenu, leftOffset, width }: Props) {
  const list = useRef<ScrollHandle>(null)
  const row = useRef<HTMLDivElement>(null)
  const [rowWidth, setRowWidth] = useState(0)
  const activeIndex = buttons.findIndex(({ menu }) => menu === activeMenu)
  useLayoutEffect(() => {
    const active = row.current?.children[activeIndex]
    if (!(active instanceof HTMLElement)) return
    list.current?.scrollToOffset({
      offset: computeActiveScrollOffset(active.offsetLeft, active.offsetWidth, width, rowWidth),
    })
  }, [activeIndex, width, rowWidth])

  return (
    <ScrollView
      ref={list}
      horizontal
      style={{ flex: 1, pointerEvents: computeScrollPointerEvents(width, rowWidth) === 'auto' ? 'auto' : 'none' }}
      contentContainerStyle={{ alignItems: 'center', paddingLeft: computeCenterPad(width, rowWidth, leftOffset) }}
    >
      <FocusGroup
        ref={row}
        testID="split_top_row"
        focusKey="top-menu"
        nextFocusDown={TOP_BAR_NEXT_FOCUS_DOWN}
        nextFocusLeft="side-menu"
        onLayout={({ nativeEvent }) => setRowWidth(nativeEvent.layout.width)}
        style={{ flexDirection: 'row', gap: s(5), pointerEvents: 'auto', opacity: rowWidth ? 1 : 0 }}
      >
        {buttons.map(button => (
          <TopButton key={button.menu} item={button} isActive={button.menu === activeMenu} />
        ))}
      </FocusGroup>
    </ScrollView>
  )
}

function TopButton({ item: { name, menu }, isActive }: { item: MenuButtonItem; isActive: boolean }) {
  const { button, entry, showsIcons } = useMenuEntryStyles()
  const { color, backgroundColor, underline } = entry(isActive)
  return (
    <MenuEntryPressable
      menu={menu}
      isActive={isActive}
      onPress={onPress}
      testID={testID('split_top', menu, 'button')}
      accessibilityLabel={name}
      focusOptions={{ focusKey: `split-top-menuitem-${menu}` }}
      style={[
        button,
        {
          backgroundColor,
          flexDirection: 'row',
          alignItems: 'center',
          gap: s(5),
          height: s(25),
          paddingHorizontal: s(8),
        },
        underline,
      ]}
    >
      {showsIcons && <MenuItemIcon menu={menu} size={s(14)} color={color} showFallback={false} />}
      <Text
        testID="top_text_label"
        numberOfLines={1}
        style={{ fontSize: getFontSize('text-sm'), fontWeight: isActive ? 'bold' : 'normal', color }}
      >
        {name}
      </Text>
    </MenuEntryPressable>
  )
}
