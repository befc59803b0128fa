import { useFocusStyles } from '../../styles/focusStyles'
import { Pressable, type PressableProps } from '../Pressable'

export type ButtonFrameProps = Omit<PressableProps, 'animatorOptions'> & { elementType?: 'Buttons' | 'Players' }

/** The base of most buttons: it shows the focus in the theme's style, and centres its content. */
export const ButtonFrame = ({ elementType = 'Buttons', style, ...props }: ButtonFrameProps) => (
  <Pressable
    {...props}
    animatorOptions={useFocusStyles({ elementType })}
    style={[{ alignItems: 'center', justifyContent: 'center' }, style]}
  />
)
