import { useState } from 'react'
import { useAppStore } from '../../base/app/stores/appStore'
import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { Image, type ImageProps } from '../../kit/components/images/Image'
import { defaultProfileAvatar } from '../../services/profiles/newProfile'

/** An avatar. If its URL doesn't work, the avatar of new profiles is shown instead. */
export function AvatarImage({ uri, ...image }: Omit<ImageProps, 'onError'>) {
  const fallback = useAppStore(defaultProfileAvatar)
  const isConnected = useDeviceStore(state => state.isConnectedToNetwork)
  const [failed, setFailed] = useState<string>()
  // A lost connection may have caused the failure, so the avatar is loaded again.
  if (!isConnected && failed) setFailed(undefined)
  return <Image {...image} uri={uri && uri === failed ? fallback : uri} onError={() => isConnected && setFailed(uri)} />
}
