import { Pressable, type PressableProps } from '../../../kit/components/Pressable'
import type { StyleRecord } from '../../../kit/focus/style'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { AvatarImage } from '../AvatarImage'
import { avatarFocusRing } from '../avatarFocusRing'

type Props = Pick<PressableProps, 'testID' | 'accessibilityLabel' | 'onPress' | 'hasPreferredFocus'> & {
  uri: string
  imageTestID: string
  size: number
  /** The width of the focus ring. */
  borderWidth: number
  /** A permanent frame within the focus ring. */
  frame?: { color: string; width: number }
}

export function AvatarButton({ uri, imageTestID, size, borderWidth, frame, ...button }: Props) {
  const { backgroundColor } = useFocusStyles({ elementType: 'Buttons' }).focus
  const border: StyleRecord | undefined = frame && {
    boxSizing: 'border-box',
    borderStyle: 'solid',
    borderWidth: frame.width,
    borderColor: frame.color,
  }
  return (
    <Pressable
      {...button}
      animatorOptions={avatarFocusRing(backgroundColor, borderWidth)}
      style={{ width: size, height: size, borderWidth, borderRadius: size, overflow: 'hidden' }}
    >
      <AvatarImage
        testID={imageTestID}
        uri={uri}
        style={{ width: '100%', height: '100%', borderRadius: size, ...border }}
      />
    </Pressable>
  )
}
