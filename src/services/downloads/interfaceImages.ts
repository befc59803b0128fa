// Stores the operator's logos and background images, and the profiles' avatars, for offline use.
import { offlineImageName } from '../../base/app/items/offlineCopy'
import { appStore } from '../../base/app/stores/appStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { offlineFiles } from '../../base/host/offline/offlineFiles'
import { getProfileAvatar } from '../profiles/avatar'
import { fetchFile } from './fetchFile'

/** The URLs of the images, by the names under which they are stored. */
export function interfaceImages(): Map<string, string> {
  const { branding, authentication } = appStore.getState().application
  const kidsAvatar = authentication?.profiles?.default_kids_avatar
  const avatars = (profileStore.getState().allProfiles?.profiles ?? []).map(one => getProfileAvatar(one, kidsAvatar))
  const addresses = [...Object.values({ ...branding?.logos, ...branding?.background_images }), ...avatars]
  return new Map(
    addresses.flatMap(address => (address?.startsWith('http') ? [[offlineImageName(address), address]] : [])),
  )
}

/** Images that can't be loaded are retried by the next call. */
export async function saveInterfaceImages(): Promise<void> {
  await offlineFiles.load()
  const save = async (name: string, address: string) => {
    const file = await fetchFile(address)
    if (file) await offlineFiles.saveFile(name, file)
  }
  const missing = [...interfaceImages()].filter(([name]) => !offlineFiles.has(name))
  await Promise.allSettled(missing.map(([name, address]) => save(name, address)))
}
