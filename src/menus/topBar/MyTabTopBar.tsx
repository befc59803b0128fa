// One centred row of buttons, which scrolls when it is too long.
import { useLayoutEffect, useRef, useState } from 'react'
import { getFontSize } from '../../app/layout/fontSize'
import { getNavigatorStyling } from '../../app/layout/navigatorStyles'
import { s } from '../../app/layout/sizes'
import { useAppStore } from '../../app/stores/appStore'
import { testID } from '../../app/testId'
import { MenuItemIcon } from '../../components/icons/MenuItemIcon'
import { Pressable } from '../../components/Pressable'
import { Text } from '../../components/texts/Text'
import { FocusGroup } from '../../focus/FocusGroup'
import { type ScrollHandle, ScrollView } from '../../focus/scrolling/ScrollView'
import { useFocusStyles } from '../../styles/focusStyles'
import { useGlobalStyles } from '../../styles/globalStyles'
import { computeActiveScrollOffset } from '../activeMenu'
import type { MenuButtonItem } from '../menuButtons'
import { shouldShowMenuIcons } from '../menuDimensions'
import { onPress } from '../service/menuPress'
import { computeCenterPad, computeScrollPointerEvents, TOP_BAR_NEXT_FOCUS_DOWN } from './topBarRow'

/**
 * `width` is that of the scrolling viewport, and `leftOffset` the part of the window to its left.
 * Both go into the centring: a row of 600 in a viewport of 1000 with an offset of 100 gets (1000 -
 * 600 - 100) / 2 = 150 before it.
 */
type Props = { buttons: readonly MenuButtonItem[]; activeMenu: string | undefined; leftOffset: number; width: number }

/**
 * Lays the row out in two passes. The first render has no row width yet, so the row is transparent
 * and unpadded; `onLayout` then reports the width, and the next render centres the row, shows it
 * and scrolls to the active button.
 */
export function MyTabTopBar({ buttons, activeMenu, leftOffset, width }: Props) {
  const list = useRef<ScrollHandle>(null)
  const row = useRef<HTMLDivElement>(null)
  const [rowWidth, setRowWidth] = useState(0)
  // This is -1 when no button is active. The effect then finds no child at that index and leaves
  // the scroll position alone.
  const activeIndex = buttons.findIndex(({ menu }) => menu === activeMenu)
  // A layout effect, so that the row is moved before the browser paints. It runs again when
  // `rowWidth` arrives, since the offset depends on it. The index fits only while the row's
  // children are the buttons themselves, in the same order.
  useLayoutEffect(() => {
    const active = row.current?.children[activeIndex]
    if (!(active instanceof HTMLElement)) return
    list.current?.scrollToOffset({
      offset: computeActiveScrollOffset(active.offsetLeft, active.offsetWidth, width, rowWidth),
    })
  }, [activeIndex, width, rowWidth])

  // A row that fits gives the scroll view 'none', while the row itself stays 'auto': its buttons
  // take presses and the empty space beside them lets the pointer through. CSS has no 'box-none',
  // hence the translation. A row of 1200 in a viewport of 1000 gives 'auto', so that it can be
  // scrolled.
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
          <TopButton key={button.menu} {...button} activeMenu={activeMenu} />
        ))}
      </FocusGroup>
    </ScrollView>
  )
}

function TopButton({ name, menu, activeMenu }: MenuButtonItem & Pick<Props, 'activeMenu'>) {
  const styling = useAppStore(state => getNavigatorStyling(state.application.navigators))
  const styles = useGlobalStyles()
  const buttonId = styling?.components?.button?._id
  // Undefined for an entry that isn't active, which switches off `aria-current`, the selected
  // background and the bold label together.
  const selected = menu === activeMenu ? styles.getSelected('Navigators') : undefined
  const color = selected?.text_color ?? styles.getPressableText(buttonId).color
  // `useFocusStyles` is a hook called within the JSX, so no early return may come before this.
  return (
    <Pressable
      testID={testID('split_top', menu, 'button')}
      accessibilityLabel={name}
      aria-current={selected && 'page'}
      focusOptions={{ focusKey: `split-top-menuitem-${menu}` }}
      animatorOptions={useFocusStyles({ elementType: 'Navigators' })}
      onPress={() => onPress(menu)}
      style={[
        styles.getPressable(buttonId),
        selected && { backgroundColor: selected.background_color },
        { flexDirection: 'row', alignItems: 'center', gap: s(5), height: s(25), paddingHorizontal: s(8) },
      ]}
    >
      {shouldShowMenuIcons(styling) && <MenuItemIcon menu={menu} size={s(14)} color={color} showFallback={false} />}
      <Text
        testID="top_text_label"
        numberOfLines={1}
        style={{ fontSize: getFontSize('text-sm'), fontWeight: selected ? 'bold' : 'normal', color }}
      >
        {name}
      </Text>
    </Pressable>
  )
}
