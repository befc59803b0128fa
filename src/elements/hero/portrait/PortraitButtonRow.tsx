import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { ButtonIcon } from '../../../kit/components/buttons/ButtonIcon'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { getHeroType } from '../../tiles/meta/rowProps'
import { heroButtonIcon } from '../buttons/buttonIcon'
import { type HeroButtonRowProps, pressHeroButton } from '../buttons/heroActions'
import { useHeroButtons } from '../buttons/heroButtons'

type Props = HeroButtonRowProps & { focusable: boolean }

export function PortraitButtonRow({ item, program, time, styling, actions, focusable }: Props) {
  const names = useHeroButtons(item, styling, program, time)
  if (names.length === 0) return <View testID="helpers_portrait_button_row_empty" />
  const isSleek = getHeroType(styling) === 'Sleek'
  const grows = (index: number) => !isSleek && (index === 0 || item._contentType === 'Channels')
  return (
    <View
      testID="helpers_portrait_button_row_view_container"
      style={{ flexDirection: 'row', justifyContent: 'center', gap: s(6), width: '100%', marginTop: s(15) }}
    >
      {names.map((name, index) => {
        const { box, color, label } = buttonLook(styling, index === 0 ? 'button' : 'button_2nd')
        const text = getTranslation(name)
        return (
          <ButtonFrame
            key={name}
            testID="helpers_portrait_button_action_button"
            accessibilityLabel={`${text} ${item.name ?? ''}`}
            focusable={focusable}
            onPress={() => pressHeroButton(name, item, actions)}
            style={[
              box,
              grows(index) ? { flex: 1 } : { flexShrink: 1 },
              { flexDirection: 'row', gap: s(5), height: s(45), marginBottom: s(6), paddingHorizontal: s(20) },
            ]}
          >
            <ButtonIcon icon={heroButtonIcon(name, styling)} color={color} />
            <Text numberOfLines={1} style={[label, { fontSize: getFontSize('text-lg') }]}>
              {text}
            </Text>
          </ButtonFrame>
        )
      })}
    </View>
  )
}
