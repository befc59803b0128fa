// The tile of a picker entry, with its parts side by side or stacked.
import { useState } from 'react'
import { isPhone, isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { type StyleRecord, View } from '../../../kit/focus/primitives'
import { Avatar } from './Avatar'
import { isAddItem, isEditable, type PickerEntry, type ProfilesLayoutProps } from './entries'
import { usePickerSizes, useProfileTileLook } from './look'
import { ProfileEditButton } from './ProfileEditButton'

type TileProps = {
  item: PickerEntry
  index: number
  picker: ProfilesLayoutProps
  /** True for the row of the layout "Horizontal". */
  isInScrollView?: boolean
}

export const RenderProfile = (props: TileProps) =>
  isPhone() || props.isInScrollView ? <ProfileVertical {...props} /> : <ProfileHorizontal {...props} />

const groupKey = (index: number) => `profile-focus-group-${index}`

function ProfileHorizontal({ item, index, picker }: TileProps) {
  const { sideAvatar } = usePickerSizes()
  const { showsPen, group } = useTileFocus(item, picker)
  return (
    <FocusGroup
      {...group}
      testID="profiles_view_container"
      destinations={[groupKey(index)]}
      style={{ flexDirection: 'row', alignItems: 'center', gap: s(10), flexGrow: 1 }}
    >
      <ProfileEditButton
        item={item}
        size={getFontSize('text-lg')}
        isShown={showsPen}
        onEditProfile={picker.onEditProfile}
      />
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: s(10), flex: 1 }}>
        <Avatar
          item={item}
          index={index}
          size={sideAvatar}
          focusOptions={{ focusKey: groupKey(index), guarded: picker.guardsTiles }}
          onPress={() => press(item, picker)}
        />
        <Name item={item} style={{ flex: 1 }} />
      </View>
    </FocusGroup>
  )
}

function ProfileVertical({ item, index, picker, isInScrollView = false }: TileProps) {
  const { stackedAvatar, stackedName } = usePickerSizes()
  const { showsPen, group } = useTileFocus(item, picker)
  const [avatarKey, penKey] = [`profile-${index}`, `profile-edit-${index}`]
  const editsOnPress = picker.isEditMode && isEditable(item)
  return (
    <FocusGroup
      {...group}
      {...(isInScrollView && { nextFocusLeft: groupKey(index - 1), nextFocusRight: groupKey(index + 1) })}
      focusKey={groupKey(index)}
      destinations={[avatarKey]}
    >
      <View
        testID="profiles_view_container"
        style={{ alignItems: 'center', gap: s(isPhone() ? 4 : 6), marginHorizontal: isInScrollView ? s(5) : 0 }}
      >
        <Avatar
          item={item}
          index={index}
          size={stackedAvatar}
          hasEditOverlay={editsOnPress}
          focusOptions={{
            focusKey: avatarKey,
            guarded: picker.guardsTiles,
            nextFocusDown: penKey,
            // In layouts other than "Horizontal", the list around the tiles sets the first focus.
            hasPreferredFocus: isInScrollView && index === picker.initialFocusIndex,
          }}
          onPress={() => (editsOnPress ? picker.onEditProfile(item) : press(item, picker))}
        />
        <Name item={item} style={{ maxWidth: stackedName, textAlign: 'center' }} />
        {!isPhone() && (
          <ProfileEditButton
            item={item}
            size={getFontSize('text-2xl')}
            isShown={showsPen}
            focusKey={penKey}
            onEditProfile={picker.onEditProfile}
          />
        )}
      </View>
    </FocusGroup>
  )
}

const press = (item: PickerEntry, picker: ProfilesLayoutProps) =>
  isAddItem(item) ? picker.onPressAddProfile() : picker.onPressProfile(item)

function useTileFocus(item: PickerEntry, { onFocusProfile }: ProfilesLayoutProps) {
  const [hasFocus, setFocused] = useState(false)
  const onFocus = () => {
    setFocused(true)
    onFocusProfile(item)
  }
  return { showsPen: hasFocus || !isTV(), group: { onFocus, onBlur: () => setFocused(false) } }
}

function Name({ item, style }: { item: PickerEntry; style: StyleRecord }) {
  const { label } = useProfileTileLook()
  const name = isAddItem(item) ? getTranslation('add_profile') : item.isKidProfile ? getTranslation('kids') : item.name
  return (
    <Text
      className="caption"
      numberOfLines={isAddItem(item) ? 2 : 1}
      style={[label, { fontSize: getFontSize(isTV() ? 'text-xl' : 'text-base') }, style]}
    >
      {name}
    </Text>
  )
}
