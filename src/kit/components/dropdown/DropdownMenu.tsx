import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import { useEffect, useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useLayoutVersion } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { testID } from '../../../base/app/testId'
import { afterFrame } from '../../focus/frame'
import { rectInWindow } from '../../focus/moving/elementOffsets'
import { Overlay } from '../../focus/Overlay'
import { StyleSheet, View } from '../../focus/primitives'
import { Screen } from '../../focus/Screen'
import { ScrollView } from '../../focus/scrolling/ScrollView'
import { useFocusStyles } from '../../styles/focusStyles'
import type { BoxStyle } from '../../styles/globalStyles'
import { Pressable } from '../Pressable'
import type { Choice } from './choices'
import { IconLabel } from './IconLabel'
import { menuPlacement } from './menuPlacement'

type Props = {
  choices: readonly Choice[]
  focusKey: string
  box: BoxStyle
  text: { color: string; bold: boolean }
  onChoose: (choice: Choice) => void
  onClose: () => void
  toggle: HTMLElement
  width: number
  height: number
  borderRadius: number
}

export function DropdownMenu({ choices, focusKey, box, text, onChoose, onClose, ...menu }: Props) {
  const animatorOptions = useFocusStyles({ elementType: 'Buttons' })
  const layout = useRealDimensions()
  useBackHandler(() => {
    onClose()
    return true
  }, [onClose])
  const itemKey = (index: number) => `${focusKey}-item-${index}`
  const chosenIndex = Math.max(
    0,
    choices.findIndex(({ isChosen }) => isChosen),
  )

  const inset = s(5)
  const itemHeight = Math.round(getFontSize('text-base') * 1.2 + s(18))
  const height = Math.min(menu.height, choices.length * itemHeight + 2 * (inset + box.borderWidth))
  const placement = menuPlacement(useRectInWindow(menu.toggle), layout, { width: menu.width, height })

  return (
    <Overlay onError={onClose}>
      <View testID="dropdown_floating_backdrop_button" style={StyleSheet.absoluteFill} onClick={onClose} />
      <Screen
        testID="dropdown_floating_view_container"
        focusOptions={{ selfScreenStateSwitchEnabled: false, destinations: [itemKey(chosenIndex)] }}
        style={{
          position: 'absolute',
          ...placement,
          ...box,
          borderRadius: menu.borderRadius,
          boxShadow: `0 ${s(4)}px ${s(16)}px rgba(0, 0, 0, 0.5)`,
          overflow: 'hidden',
        }}
      >
        <ScrollView
          testID="dropdown_buttons_scrollview_element"
          contentContainerStyle={{ paddingVertical: inset, paddingHorizontal: inset }}
        >
          {choices.map((choice, index) => (
            <Pressable
              key={itemKey(index)}
              testID={testID('dropdown', 'item', 'button', choice.name || index)}
              accessibilityLabel={choice.label}
              aria-pressed={choice.isChosen}
              animatorOptions={animatorOptions}
              focusOptions={{ focusKey: itemKey(index) }}
              onPress={() => onChoose(choice)}
              style={{ height: itemHeight, borderRadius: box.borderRadius }}
            >
              <IconLabel
                iconTestID="dropdown_buttons_faCheck_view_container"
                labelTestID="dropdown_buttons_text_label"
                icon={choice.isChosen ? faCheck : undefined}
                iconSize="text-base"
                indent={-inset}
                color={text.color}
                bold={choice.isChosen || text.bold}
              >
                {choice.label}
              </IconLabel>
            </Pressable>
          ))}
        </ScrollView>
      </Screen>
    </Overlay>
  )
}

/** The element's rectangle in the window, measured again for each layout version. */
function useRectInWindow(element: HTMLElement) {
  const layoutVersion = useLayoutVersion()
  const [rect, setRect] = useState(() => rectInWindow(element))
  // biome-ignore lint/correctness/useExhaustiveDependencies: each layout size may move the element
  useEffect(() => afterFrame(() => setRect(rectInWindow(element))), [layoutVersion, element])
  return rect
}
