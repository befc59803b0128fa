import { useEffect, useEffectEvent, useState } from 'react'
import { addressOrOfflineCopy } from '../../../base/app/items/offlineCopy'
import { onReachable } from '../../../base/host/reachability'
import { retryDelay } from './retryDelay'

export type ImageSize = { width: number; height: number }

const knownSizes = new Map<string, ImageSize>()

/** Resolves with 0 by 0 if loading the image fails. */
export async function measureImage(uri: string): Promise<ImageSize> {
  const size = knownSizes.get(uri) ?? (await readSize(uri))
  if (isReal(size)) knownSizes.set(uri, size)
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

/** The natural size of an image; undefined until it is measured. If measuring it fails, `onError` is called. */
export function useImageSize(uri: string, onError?: (error: Error) => void): ImageSize | undefined {
  const [, rerender] = useState<ImageSize>()
  const notifyError = useEffectEvent(() => onError?.(new Error('Failed to get image size')))
  const size = knownSizes.get(uri)
  useEffect(() => {
    if (!uri || size) return
    let isCurrent = true
    let retries = 0
    let timer: ReturnType<typeof setTimeout> | undefined
    const measure = async () => {
      const measured = await measureImage(uri)
      if (!isCurrent) return
      if (isReal(measured)) return rerender(measured)
      clearTimeout(timer)
      timer = setTimeout(measure, retryDelay(retries++))
      notifyError()
    }
    void measure()
    const stopRetrying = onReachable(() => {
      retries = 0
      void measure()
    })
    return () => {
      isCurrent = false
      clearTimeout(timer)
      stopRetrying()
    }
  }, [uri, size])
  return size
}
