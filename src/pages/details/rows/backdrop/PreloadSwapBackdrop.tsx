import { useEffect, useState } from 'react'
import { Image } from '../../../../kit/components/images/Image'
import type { Style } from '../../../../kit/focus/primitives'

/** An image that is replaced when the next one has loaded. */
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
