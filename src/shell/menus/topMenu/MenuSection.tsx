// The entries of the top bar: a row that scrolls if it is too long.
import { faChevronLeft } from '@fortawesome/free-solid-svg-icons/faChevronLeft'
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight'
import { isBrowser, isPhone, isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { type StyleRecord, View } from '../../../kit/focus/primitives'
import { ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { withAlpha } from '../../../kit/styles/colors'
import { maskedBy } from '../../../kit/styles/fadedEnds'
import type { MenuButtonItem } from '../buttons'
import { useMenuEntryStyles } from '../useMenuEntryStyles'
import { resolveBarSurface, topBarColor } from './barSurface'
import { MenuItemButton } from './MenuItemButton'
import { isLimitedBackground } from './menuScroll'
import { useCapsuleStyle } from './useCapsuleStyle'
import { useMenuScroll } from './useMenuScroll'

type Props = {
  visibleMenuButtons: readonly MenuButtonItem[]
  activeMenu: string | undefined
  onPress: (menu: string) => void
  splitBottomMode: boolean
}

export function MenuSection({ visibleMenuButtons, activeMenu, onPress, splitBottomMode }: Props) {
  const { styling } = useMenuEntryStyles()
  const capsule = useCapsuleStyle(splitBottomMode)
  const activeIndex = visibleMenuButtons.findIndex(({ menu }) => menu === activeMenu)
  const { list, showEntry, measure, scrollPage, canScrollLeft, canScrollRight } = useMenuScroll(activeIndex)
  const backgroundWidth = styling?.general_top?.background_width || styling?.general?.background_width
  const isLimited = !isPhone() && !isTV() && isLimitedBackground(backgroundWidth)
  const hasArrows = isBrowser()
  return (
    <FocusGroup
      testID="top_menu_scrollview_view_container"
      focusKey="top-middle-side"
      destinations={[`menuitem-${activeMenu}`]}
      nextFocusRight="top-right-side"
      style={[
        { flexDirection: 'row', flexShrink: 1, flexGrow: isLimited ? 0 : 1, pointerEvents: 'auto' },
        isPhone() ? { marginTop: s(4) } : { marginLeft: s(16), marginRight: s(12) },
        capsule && { ...capsule, paddingHorizontal: s(isPhone() ? 8 : 4), paddingVertical: s(isPhone() ? 3 : 4) },
      ]}
    >
      <ScrollView
        ref={list}
        horizontal
        testID="top_menu_scrollview_view_container_2"
        {...(hasArrows && { onScroll: measure, onLayout: measure, onContentSizeChange: measure })}
        style={hasArrows && fadedEnds(canScrollLeft, canScrollRight)}
        contentContainerStyle={{
          width: 'max-content',
          minWidth: '100%',
          justifyContent: isTV() ? 'flex-start' : 'center',
          gap: s(isTV() ? 4 : 2),
        }}
      >
        {visibleMenuButtons.map((item, index) => (
          <MenuItemButton
            key={item.menu}
            item={item}
            isActive={index === activeIndex}
            onPress={menu => {
              showEntry(index)
              onPress(menu)
            }}
          />
        ))}
      </ScrollView>
      {hasArrows && canScrollLeft && <ScrollArrow side="left" onPress={() => scrollPage(-1)} />}
      {hasArrows && canScrollRight && <ScrollArrow side="right" onPress={() => scrollPage(1)} />}
    </FocusGroup>
  )
}

/** Fades out the entries below an arrow. */
function fadedEnds(left: boolean, right: boolean): StyleRecord {
  const [clear, whole] = [s(16), s(36)]
  const start = left ? `transparent ${clear}px, black ${whole}px` : 'black'
  const end = right ? `black calc(100% - ${whole}px), transparent calc(100% - ${clear}px)` : 'black'
  const mask = left || right ? `linear-gradient(to right, ${start}, ${end})` : undefined
  return maskedBy(mask)
}

/** The arrow isn't focusable, because the arrow keys scroll the row by moving the focus through it. */
function ScrollArrow({ side, onPress }: { side: 'left' | 'right'; onPress: () => void }) {
  const { styling, textColor } = useMenuEntryStyles()
  return (
    <Pressable
      {...a11yProps(['top_menu', 'scroll', side, 'button'], side === 'left' ? 'previous' : 'next')}
      focusable={false}
      onPress={onPress}
      style={{
        position: 'absolute',
        top: s(3),
        bottom: s(3),
        [side]: s(2),
        width: s(16),
        zIndex: 2,
        borderRadius: 999,
        backgroundColor: withAlpha(resolveBarSurface(topBarColor(styling)), 0.72),
      }}
    >
      <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
        <Icon icon={side === 'left' ? faChevronLeft : faChevronRight} size={getFontSize('text-xs')} color={textColor} />
      </View>
    </Pressable>
  )
}
