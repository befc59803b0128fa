import { useEffect, useState } from 'react'
import { Image } from '../../../components/images/Image'
import type { Style } from '../../../focus/primitives'

/** A picture that is replaced only once the next has loaded. One that fails to load leaves it standing. */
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
