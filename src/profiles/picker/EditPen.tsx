import { faPen } from '@fortawesome/free-solid-svg-icons/faPen'
import { useState } from 'react'
import { s } from '../../app/layout/sizes'
import { getTranslation } from '../../app/texts/texts'
import { Icon } from '../../components/icons/Icon'
import { FocusPressable } from '../../focus/FocusPressable'
import { View } from '../../focus/primitives'
import { isEditable, type PickerEntry, type TileHandlers } from './pickerEntries'
import { useProfileTileLook } from './pickerLook'

type Props = Pick<TileHandlers, 'onEditProfile'> & {
  item: PickerEntry
  size: number
  isShown: boolean
  focusKey?: string
}

const animator = { type: 'scale', scale: 1.3 }

/** Opens the form of a profile. An entry that has none keeps the pen's room, so that all tiles line up. */
export function EditPen({ item, size, isShown, focusKey, onEditProfile }: Props) {
  const { color } = useProfileTileLook()
  // The pen that opened the code dialog stays in sight behind it.
  const [wasPressed, setPressed] = useState(false)
  const room = { width: size + s(8), height: size + s(8), alignItems: 'center', justifyContent: 'center' } as const
  if (!isEditable(item)) return <View style={room} />
  return (
    <FocusPressable
      accessibilityLabel={`${getTranslation('accessibility_edit_profile')} ${item.name ?? ''}`}
      focusOptions={{ focusKey, animator }}
      onFocus={() => setPressed(false)}
      onPress={() => {
        setPressed(true)
        onEditProfile(item)
      }}
      style={[room, { opacity: isShown || wasPressed ? 1 : 0 }]}
    >
      <Icon icon={faPen} color={color} size={size} />
    </FocusPressable>
  )
}
