// The operator's wide logos. Everything below them depends on their height, so they are measured before their pages
// open.
import { isPhone } from '../../app/device/platform'
import { appStore } from '../../app/stores/appStore'
import { type ImageSize, knownImageSize, measureImage } from '../../components/images/imageSize'

export type WideLogoStyling = { portrait?: string; landscape?: string }

export const wideLogoOf = ({ portrait, landscape }: WideLogoStyling) => (isPhone() ? portrait : landscape)

export function measureWideLogos(): void {
  const { screens = [], extrascreens = [] } = appStore.getState().application
  for (const element of [...screens, ...extrascreens].flatMap(({ header }) => header ?? [])) {
    const uri = element?.logowide && wideLogoOf(element.logowide)
    if (uri) void measureImage(uri)
  }
}

/** The shape in which a logo is fitted if it loads after its page has opened, so that nothing moves. */
const FALLBACK_SHAPE: ImageSize = { width: 20, height: 1 }

export const shapeOfWideLogo = (uri: string): ImageSize => knownImageSize(uri) ?? FALLBACK_SHAPE
