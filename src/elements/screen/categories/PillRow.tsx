import { faChevronLeft } from '@fortawesome/free-solid-svg-icons/faChevronLeft'
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight'
import { useLayoutEffect, useRef } from 'react'
import { isTV, isWeb } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps, testID } from '../../../base/app/testId'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { getCurrentTarget, getLastDirection, requestFocus } from '../../../kit/focus/focus'
import { type FocusKeys, isInMenu, nodeOf } from '../../../kit/focus/nodes'
import { type ScrollHandle, ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { colorShade } from '../../../kit/styles/colors'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { useHeroCollapse } from '../../hero/heroCollapse'
import type { NavigationMenuEntry } from './categoryEntries'
import { ManageEntriesButton } from './ManageEntriesButton'
import { MenuItemLabel, MenuPill, pillTextStyle } from './MenuPill'
import { getMenuItemDesignHeight, getMenuItemGap, NAVIGATION_MENU_TOP_GAP } from './menuMeasures'

type Props = {
  entries: readonly NavigationMenuEntry[]
  selectedIndex: number
  showsCounters: boolean
  buttonId: string | undefined
  /** Style of the button for managing categories or playlists; `false` without such a button. */
  gearStyleId: string | undefined | false
  nextFocusUp: FocusKeys | undefined
  onSelect: (index: number) => void
}

/** Space before the selected pill when the row opens scrolled to it, in pixels. */
const SELECTED_PILL_MARGIN = 10
const ARROW_STEP = 100

const keyOf = (index: number) => `menu-item-${index}`

/** Whether the viewer is already in the content, from which a row that loads late must not take the focus. */
function isViewerInPage(): boolean {
  const target = getCurrentTarget()
  return target !== undefined && !target.isPlaceholder && getLastDirection() !== undefined && !isInMenu(target.element)
}

export function PillRow(props: Props) {
  const { entries, selectedIndex, showsCounters, buttonId, gearStyleId, nextFocusUp, onSelect } = props
  const list = useRef<ScrollHandle>(null)
  // Below a hero, this row doesn't request the first focus.
  const isUnderHero = useHeroCollapse() !== null
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs only when the row appears
  useLayoutEffect(() => {
    const chosen = list.current?.element?.querySelector<HTMLElement>('[aria-current]')
    if (!chosen) return
    if (!isTV()) list.current?.scrollToOffset({ offset: chosen.offsetLeft - SELECTED_PILL_MARGIN })
    const target = nodeOf(chosen)
    if (target?.kind === 'target' && !isUnderHero && !isViewerInPage()) requestFocus(target)
  }, [])

  const scrollBy = (step: number) =>
    list.current?.scrollToOffset({ offset: (list.current.element?.scrollLeft ?? 0) + s(step), animated: true })
  return (
    <FocusGroup
      testID="menu_pressable_view_container"
      focusKey="menu-items-parameters"
      // Up from the tiles must lead to the selected pill, even if the gear button is directly above the tile.
      destinations={[keyOf(selectedIndex)]}
      nextFocusLeft="side-menu"
      nextFocusUp={nextFocusUp}
      trapFocusRight
      style={{ flexDirection: 'row', gap: s(getMenuItemGap()), marginTop: s(NAVIGATION_MENU_TOP_GAP) }}
    >
      {isWeb() && <PillRowArrow side="left" buttonId={buttonId} onPress={() => scrollBy(-ARROW_STEP)} />}
      {gearStyleId !== false && (
        <ManageEntriesButton buttonStyleId={gearStyleId} focusOptions={{ focusKey: 'category-management' }} />
      )}
      <FocusGroup
        testID="menu_main_view_container"
        // Below a hero, this group has no focus key, because Down from the menu must lead to the hero first.
        focusKey={isUnderHero ? undefined : 'navigation-menu'}
        destinations={[keyOf(selectedIndex)]}
        style={{ flex: 1 }}
      >
        <ScrollView ref={list} horizontal contentContainerStyle={{ width: 'max-content' }}>
          {entries.map(({ index, label }, listIndex) => {
            const selected = index === selectedIndex
            const id = label.name || listIndex
            return (
              <MenuPill
                key={index}
                selected={selected}
                buttonStyleId={buttonId}
                testID={testID('navigation_menu', 'category', 'button', id)}
                accessibilityLabel={label.name + (showsCounters ? label.length : '')}
                focusOptions={{ focusKey: keyOf(index) }}
                onPress={() => onSelect(index)}
              >
                <MenuItemLabel
                  {...label}
                  showCounter={showsCounters && label.length !== ''}
                  textStyle={pillTextStyle(buttonId, selected)}
                  labelTestID={testID('navigation_menu', 'category', 'name', id)}
                />
              </MenuPill>
            )
          })}
        </ScrollView>
      </FocusGroup>
      {isWeb() && <PillRowArrow side="right" buttonId={buttonId} onPress={() => scrollBy(ARROW_STEP)} />}
    </FocusGroup>
  )
}

type ArrowProps = { side: 'left' | 'right'; buttonId?: string; area?: string; onPress: () => void }

/** A button that scrolls a row of pills. */
export function PillRowArrow({ side, buttonId, area = 'navigation_menu', onPress }: ArrowProps) {
  const styles = useGlobalStyles()
  const button = styles.getPressable(buttonId)
  const size = s(getMenuItemDesignHeight())
  return (
    <Pressable
      {...a11yProps([area, `scroll_${side}`, 'button'], side === 'left' ? 'previous' : 'next')}
      focusable={false}
      onPress={onPress}
      style={{
        ...button,
        width: size,
        height: size,
        alignItems: 'center',
        justifyContent: 'center',
        backgroundColor: colorShade(button.backgroundColor, 50),
      }}
    >
      <Icon
        icon={side === 'left' ? faChevronLeft : faChevronRight}
        size={1.4 * getFontSize('text-sm')}
        color={styles.getPressableText(buttonId).color}
      />
    </Pressable>
  )
}
