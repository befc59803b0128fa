// Measures the operator's wide logos.
import { type RefObject, useEffect, useRef, useState } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { appStore } from '../../../base/app/stores/appStore'
import { type ImageSize, measureImage, useImageSize } from '../../../kit/components/images/imageSize'
import { keepInPlace } from '../../../kit/focus/scrolling/keepInPlace'

export type WideLogoStyling = { portrait?: string; landscape?: string }

export const wideLogoOf = ({ portrait, landscape }: WideLogoStyling) => (isPhone() ? portrait : landscape)

export function measureWideLogos(): void {
  const { screens = [], extrascreens = [] } = appStore.getState().application
  for (const element of [...screens, ...extrascreens].flatMap(({ header }) => header ?? [])) {
    const uri = element?.logowide && wideLogoOf(element.logowide)
    if (uri) void measureImage(uri)
  }
}

const FALLBACK_SHAPE: ImageSize = { width: 20, height: 1 }

/** A logo that loads late is first fitted into `FALLBACK_SHAPE`. */
export function useWideLogoShape(uri: string): { shape: ImageSize; logo: RefObject<HTMLDivElement | null> } {
  const logo = useRef<HTMLDivElement>(null)
  const size = useImageSize(uri)
  const [shape, setShape] = useState(size)
  useEffect(() => {
    const { current: element } = logo
    if (!element || !size || shape) return
    const page = element.closest('.scrolls-y')
    const observer = new IntersectionObserver(entries => {
      if (entries.at(-1)!.boundingClientRect.bottom <= 0) keepInPlace(element, () => setShape(size))
      else if (!page?.querySelector('.presses')) setShape(size)
    })
    observer.observe(element)
    return () => observer.disconnect()
  }, [size, shape])
  return { shape: shape ?? FALLBACK_SHAPE, logo }
}
