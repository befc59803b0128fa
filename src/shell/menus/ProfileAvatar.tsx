import { useAppStore } from '../../base/app/stores/appStore'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { AvatarImage } from '../../pages/profiles/AvatarImage'
import { getProfileAvatar } from '../../services/profiles/avatar'

/** In a side menu, these entries show the avatar of the current profile instead of an icon. */
export const showsAvatar = (menu: string): boolean => menu === 'Account' || menu === 'Switch Profile'

export function ProfileAvatar({ size, testID }: { size: number; testID: string }) {
  const kidsAvatar = useAppStore(state => state.application.authentication?.profiles?.default_kids_avatar)
  const uri = useProfileStore(state => getProfileAvatar(state.currentProfile, kidsAvatar))
  return <AvatarImage uri={uri} testID={testID} style={{ width: size, height: size, borderRadius: size }} />
}
