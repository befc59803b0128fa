import { Pressable, type PressableProps } from '../components/Pressable'
import { useFocusStyles } from '../styles/focusStyles'

type Props = Omit<PressableProps, 'onPress'> & { menu: string; isActive: boolean; onPress: (menu: string) => void }

/** What the entries of all menus share, however they look: their focus key, their focus style and the active one's mark. */
export function EntryPressable({ menu, isActive, onPress, ...pressable }: Props) {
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
