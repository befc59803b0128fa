// The operator's wide logos. Their height decides where all below them stands, so it is known before their pages open.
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

/** For one that is later than its page. It fits into this, and moves nothing. */
const LATE: ImageSize = { width: 20, height: 1 }

export const shapeOfWideLogo = (uri: string): ImageSize => knownImageSize(uri) ?? LATE
