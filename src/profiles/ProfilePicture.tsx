import { useState } from 'react'
import { useAppStore } from '../app/stores/appStore'
import { useDeviceStore } from '../app/stores/deviceStore'
import { Image, type ImageProps } from '../components/images/Image'
import { defaultProfileAvatar } from './service/newProfile'

/** A profile keeps the address of its picture for years. Once that leads nowhere, the picture of new profiles shows. */
export function ProfilePicture({ uri, ...image }: Omit<ImageProps, 'onError'>) {
  const standIn = useAppStore(defaultProfileAvatar)
  const isConnected = useDeviceStore(state => state.isConnectedToNetwork)
  const [failed, setFailed] = useState<string>()
  // What a lost connection broke off is asked for again.
  if (!isConnected && failed) setFailed(undefined)
  return <Image {...image} uri={uri && uri === failed ? standIn : uri} onError={() => isConnected && setFailed(uri)} />
}
