import type { SyntheticEvent } from 'react'
import { addressOrOfflineCopy } from '../../../base/app/items/offlineCopy'
import { onAppState } from '../../../base/host/appState'
import { onReachable } from '../../../base/host/reachability'
import { type Style, toCss } from '../../focus/style'
import { LOADED_ATTRIBUTE, revealImage, revealImageBatched } from './batchedReveal'
import { retryDelay } from './retryDelay'
import './Image.css'

export type ImageProps = {
  /** Without an address, nothing is requested. */
  uri: string | undefined
  contentFit?: 'cover' | 'contain' | 'fill'
  /** "lazy": the image is requested when it is near the viewport. */
  loading?: 'lazy'
  /** "sync" asks the browser to show the image in the same frame as the elements around it. */
  decoding?: 'sync'
  testID?: string
  style?: Style
  'aria-label'?: string
  /** Lets the image appear together with others that load at about the same time, which saves repaints. */
  isBatched?: boolean
  onLoad?: (event: SyntheticEvent<HTMLImageElement>) => void
  onError?: (error: Error) => void
}

/**
 * After a change of `uri` the old image stays until the new one has loaded or failed, unless the component gets another
 * `key`.
 */
export function Image({ uri, contentFit = 'cover', testID, style, isBatched, onLoad, onError, ...rest }: ImageProps) {
  return (
    <img
      decoding="async"
      {...rest}
      ref={markCached}
      className="picture"
      src={uri ? addressOrOfflineCopy(uri) : undefined}
      alt={rest['aria-label'] ?? ''}
      data-testid={testID}
      draggable={false}
      style={{ objectFit: contentFit, ...toCss(style) }}
      onLoad={event => {
        if (isBatched) revealImageBatched(event.currentTarget)
        else revealImage(event.currentTarget)
        onLoad?.(event)
      }}
      onError={event => {
        event.currentTarget.removeAttribute(LOADED_ATTRIBUTE)
        retryLater(event.currentTarget)
        onError?.(new Error(`Failed to load the picture ${uri}`))
      }}
    />
  )
}

// Reveals a cached image at once: it may be complete as soon as its element appears, before `onLoad` is called.
const markCached = (image: HTMLImageElement | null) => {
  if (image?.complete && image.naturalWidth > 0) revealImage(image)
}

const retriesOf = new WeakMap<HTMLImageElement, { src: string; count: number; timer: ReturnType<typeof setTimeout> }>()

function retryLater(image: HTMLImageElement): void {
  const { src } = image
  const last = retriesOf.get(image)
  clearTimeout(last?.timer)
  const count = last?.src === src ? last.count + 1 : 0
  const timer = setTimeout(() => image.isConnected && image.src === src && reload(image), retryDelay(count))
  retriesOf.set(image, { src, count, timer })
}

function reload(image: HTMLImageElement): void {
  if (image.complete && !image.hasAttribute(LOADED_ATTRIBUTE)) image.setAttribute('src', image.src)
}

/** A page may stay open for hours. */
function retryFailedImages(): void {
  for (const image of document.querySelectorAll<HTMLImageElement>('.picture[src]')) {
    retriesOf.delete(image)
    reload(image)
  }
}
onReachable(retryFailedImages)
onAppState(state => state === 'active' && retryFailedImages())
