import { Pressable, type PressableProps } from '../../kit/components/Pressable'
import { useFocusStyles } from '../../kit/styles/focusStyles'

type Props = Omit<PressableProps, 'onPress'> & { menu: string; isActive: boolean; onPress: (menu: string) => void }

/** The base of a menu entry, with its focus key and focus style. */
export function MenuEntryPressable({ menu, isActive, onPress, ...pressable }: Props) {
  return (
    <Pressable
      aria-current={isActive ? 'page' : undefined}
      focusOptions={{ focusKey: `menuitem-${menu}` }}
      animatorOptions={useFocusStyles({ elementType: 'Navigators' })}
      onPress={() => onPress(menu)}
      {...pressable}
    />
  )
}
