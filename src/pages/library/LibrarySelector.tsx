// The row of pills that selects a section of the library or, on the page of a section, a content type or playlist kind.
import { useRef } from 'react'
import { isWeb } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'
import { testID } from '../../base/app/testId'
import { MenuItemLabel, MenuPill, pillTextStyle } from '../../elements/screen/categories/MenuPill'
import { getMenuItemGap } from '../../elements/screen/categories/menuMeasures'
import { PillRowArrow } from '../../elements/screen/categories/PillRow'
import type { ContainerProps } from '../../kit/focus/containers'
import { FocusGroup } from '../../kit/focus/FocusGroup'
import { View } from '../../kit/focus/primitives'
import { type ScrollHandle, ScrollView } from '../../kit/focus/scrolling/ScrollView'
import { usePillStyleId } from './menuStyling'

export type SelectorProps<Key extends string> = {
  options: readonly { key: Key; label: string }[]
  activeKey: string
  onSelect: (key: Key) => void
}

type Props<Key extends string> = SelectorProps<Key> &
  Pick<ContainerProps, 'nextFocusUp' | 'nextFocusDown'> & {
    focusKey?: string
    testIDPrefix: string
    webScrollControls?: boolean
    /** Whether the selected pill should take the first focus. */
    hasPreferredFocus?: boolean
  }

const ARROW_STEP = 300

export function LibrarySelector<Key extends string>(props: Props<Key>) {
  const { options, activeKey, onSelect, testIDPrefix: prefix, focusKey = prefix, webScrollControls } = props
  const list = useRef<ScrollHandle>(null)
  const buttonStyleId = usePillStyleId()
  if (options.length === 0) return null

  const pills = (
    <ScrollView
      ref={list}
      horizontal
      testID={`${prefix}_scroll_container`}
      style={{ flex: 1 }}
      contentContainerStyle={{ width: 'max-content' }}
    >
      {options.map(({ key, label }) => {
        const selected = key === activeKey
        return (
          <MenuPill
            key={key}
            selected={selected}
            buttonStyleId={buttonStyleId}
            testID={testID(prefix, 'tab', key)}
            accessibilityLabel={label}
            focusOptions={{
              focusKey: `${focusKey}-${key}`,
              hasPreferredFocus: props.hasPreferredFocus && selected,
            }}
            onPress={() => onSelect(key)}
          >
            <MenuItemLabel
              extra=""
              name={label}
              length=""
              showCounter={false}
              textStyle={pillTextStyle(buttonStyleId, selected)}
              labelTestID={`${prefix}_tab_${key}_label`}
            />
          </MenuPill>
        )
      })}
    </ScrollView>
  )
  const scrollBy = (step: number) =>
    list.current?.scrollToOffset({ offset: (list.current.element?.scrollLeft ?? 0) + s(step), animated: true })
  const arrow = (side: 'left' | 'right', step: number) => (
    <PillRowArrow side={side} buttonId={buttonStyleId} area={prefix} onPress={() => scrollBy(step)} />
  )
  return (
    <FocusGroup
      testID={`${prefix}_group`}
      focusKey={focusKey}
      destinations={[`${focusKey}-${activeKey}`]}
      nextFocusUp={props.nextFocusUp}
      nextFocusDown={props.nextFocusDown}
      style={{ flex: 1, minWidth: 0 }}
    >
      {webScrollControls && isWeb() ? (
        <View testID={`${prefix}_scroll_controls`} style={{ flexDirection: 'row', gap: s(getMenuItemGap()) }}>
          {arrow('left', -ARROW_STEP)}
          {pills}
          {arrow('right', ARROW_STEP)}
        </View>
      ) : (
        pills
      )}
    </FocusGroup>
  )
}
