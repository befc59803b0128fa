// Avatar and name of the current profile, for the settings.
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { useAppStore } from '../../base/app/stores/appStore'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { buttonLookById } from '../../kit/components/buttons/buttonLook'
import { Text } from '../../kit/components/texts/Text'
import { View } from '../../kit/focus/primitives'
import { getProfileAvatar } from '../../services/profiles/avatar'
import { AvatarImage } from '../profiles/AvatarImage'

export function CurrentProfileAvatar({ size }: { size: number }) {
  const kidsAvatar = useAppStore(({ application }) => application.authentication?.profiles?.default_kids_avatar)
  const uri = useProfileStore(({ currentProfile }) => getProfileAvatar(currentProfile, kidsAvatar))
  const circle = { width: size, height: size, borderRadius: size, overflow: 'hidden' } as const
  return (
    <View
      testID="settings_index_set_profile_image_view_container"
      style={[circle, { borderWidth: s(2), borderColor: 'white' }]}
    >
      <AvatarImage
        testID="settings_index_set_profile_image_element"
        uri={uri}
        style={{ width: '100%', height: '100%' }}
      />
    </View>
  )
}

export function CurrentProfileName({ width, size }: { width: number; size: string }) {
  const button = useAppStore(({ application }) => application.authentication?.profiles?.components?.button?._id)
  const name = useProfileStore(({ currentProfile }) => currentProfile.name)
  return (
    <View className="caption" testID="settings_index_set_profile_text_view_container" style={{ width }}>
      <Text
        testID="settings_index_set_profile_text_label"
        numberOfLines={1}
        style={[buttonLookById(button).label, { fontSize: getFontSize(size), textAlign: 'center' }]}
      >
        {name}
      </Text>
    </View>
  )
}
