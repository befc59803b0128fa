import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useItemActionsModalStyling } from '../../../kit/modals/itemActions/useItemActionsHost'

type Props<Choice extends string> = {
  labelKey: string
  choices: readonly Choice[]
  chosen: Choice | undefined
  /** Returns the label of a choice, by default the choice itself. */
  nameOf?: (choice: Choice) => string
  onChoose: (choice: Choice) => void
  hasPreferredFocus?: boolean
}

/** One setting of the debug window, with a button per choice. */
export function ChoiceRow<Choice extends string>(props: Props<Choice>) {
  const { labelKey, choices, chosen, nameOf = choice => choice, onChoose, hasPreferredFocus } = props
  const styling = useItemActionsModalStyling()
  const look = buttonLook(styling)
  const fontSize = getFontSize('text-sm')
  return (
    <View testID={labelKey} style={{ flexDirection: 'row', alignItems: 'baseline', gap: s(12) }}>
      <Text style={{ width: s(120), color: styling.subtext_color, fontSize }}>{getTranslation(labelKey)}</Text>
      <View style={{ flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: s(8) }}>
        {choices.map(choice => (
          <ButtonFrame
            key={choice}
            accessibilityLabel={`${getTranslation(labelKey)}: ${nameOf(choice)}`}
            aria-pressed={choice === chosen}
            hasPreferredFocus={hasPreferredFocus && choice === chosen}
            focusOptions={{ focusKey: `${labelKey}-${choice}` }}
            onPress={() => onChoose(choice)}
            style={[look.box, { flexDirection: 'row', gap: s(6), height: s(30), paddingHorizontal: s(12) }]}
          >
            {choice === chosen && <Icon icon={faCheck} color={look.color} size={fontSize} />}
            <Text style={[look.label, { fontSize }]}>{nameOf(choice)}</Text>
          </ButtonFrame>
        ))}
      </View>
    </View>
  )
}
