// The natural size of remote pictures, for artwork whose shape nobody tells.
import { useEffect, useEffectEvent, useState } from 'react'
import { addressOrOfflineCopy } from '../../app/items/offlineCopy'
import { onReachable } from '../../host/reachability'

export type ImageSize = { width: number; height: number }

const known = new Map<string, ImageSize>()

export const knownImageSize = (uri: string): ImageSize | undefined => known.get(uri)

/** 0 by 0 when the picture can't be read. */
export async function measureImage(uri: string): Promise<ImageSize> {
  const size = known.get(uri) ?? (await readSize(uri))
  if (isReal(size)) known.set(uri, size)
  return size
}

const readSize = (uri: string) =>
  new Promise<ImageSize>(resolve => {
    const image = new Image()
    image.onload = () => resolve({ width: image.naturalWidth, height: image.naturalHeight })
    image.onerror = () => resolve({ width: 0, height: 0 })
    image.src = addressOrOfflineCopy(uri)
  })

const isReal = ({ width, height }: ImageSize) => width > 0 && height > 0

/** Measures this picture. One that can't be read is reported, and answers that come too late are dropped. */
export function useImageSize(uri: string, onError?: (error: Error) => void): ImageSize | undefined {
  const [, draw] = useState<ImageSize>()
  const report = useEffectEvent(() => onError?.(new Error('Failed to get image size')))
  const size = known.get(uri)
  useEffect(() => {
    if (!uri || size) return
    let isWanted = true
    const measure = async () => {
      const answer = await measureImage(uri)
      if (!isWanted) return
      if (isReal(answer)) draw(answer)
      else report()
    }
    void measure()
    const stopWaiting = onReachable(measure)
    return () => {
      isWanted = false
      stopWaiting()
    }
  }, [uri, size])
  return size
}
