import { useEffect, useState } from 'react'
import { Image } from '../../../../kit/components/images/Image'
import type { Style } from '../../../../kit/focus/primitives'

/** An image that is replaced only once the next one has loaded. If that fails to load, the old image stays. */
export function PreloadSwapBackdrop({ uri, style }: { uri: string; style: Style }) {
  const [shown, setShown] = useState(uri)
  useEffect(() => {
    if (!uri || uri === shown) return
    const next = new window.Image()
    next.onload = () => setShown(uri)
    next.src = uri
    return () => {
      next.onload = null
    }
  }, [uri, shown])
  return <Image uri={shown} style={style} />
}
