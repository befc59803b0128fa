// Keeps the pictures that belong to no title for a start without a connection: logos, backgrounds and avatars.
import { offlinePictureName } from '../../app/items/offlineCopy'
import { appStore } from '../../app/stores/appStore'
import { profileStore } from '../../app/stores/profileStore'
import { offlineFiles } from '../../host/offline/offlineFiles'
import { getProfileAvatar } from '../../profiles/service/profileAvatar'

/** From the name that each is kept under to its address. */
export function interfacePictures(): Map<string, string> {
  const { branding, authentication } = appStore.getState().application
  const kidsAvatar = authentication?.profiles?.default_kids_avatar
  const avatars = (profileStore.getState().allProfiles?.profiles ?? []).map(one => getProfileAvatar(one, kidsAvatar))
  const pictures = [...Object.values({ ...branding?.logos, ...branding?.background_images }), ...avatars]
  return new Map(
    pictures.flatMap(address => (address?.startsWith('http') ? [[offlinePictureName(address), address]] : [])),
  )
}

/** One that can't be had is tried again at the next start. */
export async function saveInterfacePictures(): Promise<void> {
  await offlineFiles.load()
  const keep = async (name: string, address: string) => {
    const response = await fetch(address)
    if (response.ok) await offlineFiles.saveFile(name, await response.blob())
  }
  const missing = [...interfacePictures()].filter(([name]) => !offlineFiles.has(name))
  await Promise.allSettled(missing.map(([name, address]) => keep(name, address)))
}
