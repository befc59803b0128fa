import type { SyntheticEvent } from 'react'
import { addressOrOfflineCopy } from '../../app/items/offlineCopy'
import { type Style, toCss } from '../../focus/style'
import { onAppState } from '../../host/appState'
import { onReachable } from '../../host/reachability'
import { LOADED_ATTRIBUTE, revealImage, revealImageBatched } from './batchedReveal'
import './Image.css'

export type ImageProps = {
  /** Without one, nothing is asked for and nothing shows. */
  uri: string | undefined
  contentFit?: 'cover' | 'contain' | 'fill'
  /** "lazy": it is asked for when it comes near the window. */
  loading?: 'lazy'
  /** "sync": what shows with it waits until it can be painted. */
  decoding?: 'sync'
  testID?: string
  style?: Style
  'aria-label'?: string
  /** One of many: it shows together with those that arrive at about the same time. */
  ofMany?: boolean
  onLoad?: (event: SyntheticEvent<HTMLImageElement>) => void
  onError?: (error: Error) => void
}

/** A picture of any address. While another one loads, the one before stays: give each picture a `key` to prevent it. */
export function Image({ uri, contentFit = 'cover', testID, style, ofMany, onLoad, onError, ...rest }: ImageProps) {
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
        if (ofMany) revealImageBatched(event.currentTarget)
        else revealImage(event.currentTarget)
        onLoad?.(event)
      }}
      onError={event => {
        event.currentTarget.removeAttribute(LOADED_ATTRIBUTE)
        onError?.(new Error(`Failed to load the picture ${uri}`))
      }}
    />
  )
}

// Thousands of pictures load while a viewer looks around. The style sheet shows them, so that nothing is drawn again.
const markCached = (image: HTMLImageElement | null) => {
  if (image?.complete && image.naturalWidth > 0) revealImage(image)
}

// A browser doesn't ask again for what it couldn't get, and a page may show for hours.
function askAgain(): void {
  for (const image of document.querySelectorAll<HTMLImageElement>(`.picture[src]:not([${LOADED_ATTRIBUTE}])`)) {
    if (image.complete) image.setAttribute('src', image.src)
  }
}
onReachable(askAgain)
onAppState(state => state === 'active' && askAgain())
