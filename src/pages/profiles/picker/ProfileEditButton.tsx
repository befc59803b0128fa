import { faPen } from '@fortawesome/free-solid-svg-icons/faPen'
import { useState } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { View } from '../../../kit/focus/primitives'
import { isEditable, type PickerEntry, type TileHandlers } from './entries'
import { useProfileTileLook } from './look'

type Props = Pick<TileHandlers, 'onEditProfile'> & {
  item: PickerEntry
  size: number
  isShown: boolean
  focusKey?: string
}

const animator = { type: 'scale', scale: 1.3 }

/** The edit button of a profile, or an empty space of the same size. */
export function ProfileEditButton({ item, size, isShown, focusKey, onEditProfile }: Props) {
  const { color } = useProfileTileLook()
  // The pressed button stays visible behind the dialog that asks for the code.
  const [wasPressed, setPressed] = useState(false)
  const box = { width: size + s(8), height: size + s(8), alignItems: 'center', justifyContent: 'center' } as const
  if (!isEditable(item)) return <View style={box} />
  return (
    <FocusPressable
      accessibilityLabel={`${getTranslation('accessibility_edit_profile')} ${item.name ?? ''}`}
      focusOptions={{ focusKey, animator }}
      onFocus={() => setPressed(false)}
      onPress={() => {
        setPressed(true)
        onEditProfile(item)
      }}
      style={[box, { opacity: isShown || wasPressed ? 1 : 0 }]}
    >
      <Icon icon={faPen} color={color} size={size} />
    </FocusPressable>
  )
}
