import { useFocusStyles } from '../../styles/focusStyles'
import { Pressable, type PressableProps } from '../Pressable'

export type ButtonFrameProps = Omit<PressableProps, 'animatorOptions'> & { elementType?: 'Buttons' | 'Players' }

/** What all buttons are made of: it shows the focus as the theme says, and its content stands in the middle. */
export const ButtonFrame = ({ elementType = 'Buttons', style, ...props }: ButtonFrameProps) => (
  <Pressable
    {...props}
    animatorOptions={useFocusStyles({ elementType })}
    style={[{ alignItems: 'center', justifyContent: 'center' }, style]}
  />
)
