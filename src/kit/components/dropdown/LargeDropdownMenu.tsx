// A dropdown's menu over the whole screen, for phones and tablets with a screen reader.
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { Overlay } from '../../focus/Overlay'
import { StyleSheet, View } from '../../focus/primitives'
import { ScrollView } from '../../focus/scrolling/ScrollView'
import { Icon } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { Text } from '../texts/Text'
import type { DropdownMenuProps } from './DropdownMenu'

export function LargeDropdownMenu({ choices, box, text, onChoose, onClose }: DropdownMenuProps) {
  useBackHandler(() => {
    onClose()
    return true
  }, [onClose])
  const roundButton = {
    width: s(30),
    height: s(30),
    borderRadius: s(15),
    alignItems: 'center',
    justifyContent: 'center',
  }
  return (
    <Overlay onError={onClose}>
      <View
        testID="dropdown_accessibility_view_container"
        style={[StyleSheet.absoluteFill, { alignItems: 'center', backgroundColor: 'rgba(0,0,0,0.6)' }]}
      >
        <View
          testID="dropdown_accessibility_scrollview_view_container"
          style={{ position: 'absolute', top: '15%', width: '80%', height: '80%' }}
        >
          <ScrollView
            testID="dropdown_accessibility_scrollview_element"
            contentContainerStyle={{ paddingBottom: s(60) }}
          >
            {choices.map((choice, index) => (
              <Pressable
                key={choice.name || index}
                testID={testID('dropdown', 'accessibility', 'item', 'button', choice.name || index)}
                accessibilityLabel={choice.label}
                aria-pressed={choice.isChosen}
                onPress={() => onChoose(choice)}
                style={{ ...box, backgroundColor: 'transparent', paddingVertical: s(9) }}
              >
                <View
                  testID="dropdown_accessibility_view_container"
                  style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: s(10) }}
                >
                  <Text
                    testID="dropdown_accessibility_text_label"
                    style={{
                      color: text.color,
                      fontSize: getFontSize('text-2xl'),
                      fontWeight: choice.isChosen || text.bold ? 'bold' : 'normal',
                    }}
                  >
                    {choice.label}
                  </Text>
                  {choice.isChosen && <Icon icon={faCheck} color={text.color} size={s(20)} />}
                </View>
              </Pressable>
            ))}
          </ScrollView>
        </View>
        <View testID="dropdown_accessibility_close_view_container" style={{ position: 'absolute', bottom: '5%' }}>
          <Pressable
            testID="dropdown_accessibility_close_button"
            accessibilityLabel={getTranslation('close')}
            onPress={onClose}
            style={[roundButton, { backgroundColor: 'white' }]}
          >
            <Icon icon={faXmark} color="#000000" size={getFontSize('text-2xl')} />
          </Pressable>
        </View>
      </View>
    </Overlay>
  )
}
