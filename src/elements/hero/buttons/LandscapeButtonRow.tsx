import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { HeroButton } from '../../../kit/components/buttons/HeroButton'
import { View } from '../../../kit/focus/primitives'
import { heroButtonIcon } from './buttonIcon'
import { CommonActions } from './CommonActions'
import { type HeroButtonRowProps, pressHeroButton } from './heroActions'
import { type HeroButtonName, useHeroButtons } from './heroButtons'

type Props = HeroButtonRowProps & { focusKeySuffix?: string }

/** The role of a button, for its focus key. */
const roleOf = (name: HeroButtonName) => (name === 'restart' || name === 'purchase_option' ? name : 'btn-main')

/** The React keys are the roles, so that a focused "watch_now" keeps the focus when it becomes "continue". */
export function LandscapeButtonRow({ item, program, time, styling, actions, focusKeySuffix = '' }: Props) {
  const names = useHeroButtons(item, styling, program, time)
  return (
    <View
      testID="helpers_landscape_button_row_view_container"
      style={{ flexDirection: 'row', flexWrap: 'wrap', rowGap: s(8), marginTop: s(15) }}
    >
      {names.map(name => {
        const isIconOnly = name === 'restart'
        return (
          <HeroButton
            key={roleOf(name)}
            testID="helpers_landscape_button_action"
            variant={isIconOnly ? 'icon-secondary' : 'primary'}
            text={isIconOnly ? undefined : name}
            icon={heroButtonIcon(name, styling)}
            accessibilityLabel={`${getTranslation(name)} ${item.name ?? ''}`}
            styling={styling}
            focusOptions={{ focusKey: roleOf(name) + focusKeySuffix }}
            onPress={() => pressHeroButton(name, item, actions)}
          />
        )
      })}
      <CommonActions
        item={item}
        styling={styling}
        focusKeySuffix={focusKeySuffix}
        onPressPurchase={actions.onPressPurchase}
        onPressTrailer={actions.onPressTrailer}
      />
    </View>
  )
}
