/*
 * Wraps `Pressable` for the other buttons, supplying focus styles for the given element type. The
 * caller's style comes last, so it can override the centring.
 */
import { useFocusStyles } from '../../styles/focusStyles'
import { Pressable, type PressableProps } from '../Pressable'

export type ButtonFrameProps = Omit<PressableProps, 'animatorOptions'> & { elementType?: 'Buttons' | 'Players' }

/** A pressable with the theme's focus style and centred content. */
export const ButtonFrame = ({ elementType = 'Buttons', style, ...props }: ButtonFrameProps) => (
  <Pressable
    {...props}
    animatorOptions={useFocusStyles({ elementType })}
    style={[{ alignItems: 'center', justifyContent: 'center' }, style]}
  />
)
