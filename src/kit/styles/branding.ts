// Logo, icon and backgrounds of the operator's app. Profiles of children may have their own.

import { addresses } from '../../base/app/deployment/globals'
import { isPhone } from '../../base/app/device/platform'
import { useAppStore } from '../../base/app/stores/appStore'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { pageAddress } from '../../base/host/page'
import type { AppDescriptor, ScreenDescriptor, ThemeDescriptor } from '../../base/schemas/descriptor'

type Branding = NonNullable<AppDescriptor['branding']>
export type ScreenDesign = NonNullable<ScreenDescriptor['design']>

/** A background image, or a gradient of two colours as the descriptor writes them. */
export type BackgroundSpec = { kind: 'image'; uri: string } | { kind: 'gradient'; color1: string; color2: string }

/** A missing colour is replaced by the other one. */
const gradient = (color1 = '', color2 = ''): BackgroundSpec => ({
  kind: 'gradient',
  color1: color1 || color2,
  color2: color2 || color1,
})

export const resolveBrandingLogoUrl = (logos: Branding['logos'], isForKids: boolean): string =>
  (isForKids && logos?.logo_kids) || logos?.logo || ''

const resolveBrandingIconUrl = (logos: Branding['logos'], isForKids: boolean): string =>
  (isForKids && logos?.icon_kids) || logos?.icon || ''

export function resolveAppBackground(
  images: Branding['background_images'],
  colors: ThemeDescriptor['app'],
  isForKids: boolean,
  onPhone: boolean,
): BackgroundSpec {
  const side = onPhone ? 'portrait' : 'landscape'
  const kidsImage = isForKids && images?.[`${side}_kids`]
  if (kidsImage) return { kind: 'image', uri: kidsImage }
  if (isForKids && colors?.background_color1_kids && colors.background_color2_kids)
    return gradient(colors.background_color1_kids, colors.background_color2_kids)
  const image = images?.[side]
  return image ? { kind: 'image', uri: image } : gradient(colors?.background_color1, colors?.background_color2)
}

/** The background that a screen's own design sets in place of the application's; undefined if it sets none. */
export function resolveScreenDesign(design: ScreenDesign | undefined, onPhone: boolean): BackgroundSpec | undefined {
  const image = onPhone ? design?.background_image_portrait : design?.background_image_landscape
  if (image) return { kind: 'image', uri: contentAddress(image) }
  const { gradient_color1, gradient_color2 } = design ?? {}
  return gradient_color1 || gradient_color2 ? gradient(gradient_color1, gradient_color2) : undefined
}

function contentAddress(image: string): string {
  const { contentCdn } = addresses()
  const host = contentCdn && new URL(contentCdn, pageAddress()?.href).host
  const isComplete = image.startsWith('http') || (host !== '' && image.includes(host))
  return isComplete ? image : contentCdn + image.replace(/^\/+/, '')
}

const useIsForKids = () => useProfileStore(state => state.currentProfile.isKidProfile === true)

export const useBrandingLogo = (): string =>
  resolveBrandingLogoUrl(
    useAppStore(state => state.application.branding?.logos),
    useIsForKids(),
  )

export const useBrandingIcon = (): string =>
  resolveBrandingIconUrl(
    useAppStore(state => state.application.branding?.logos),
    useIsForKids(),
  )

export function useAppBackground(): BackgroundSpec {
  const images = useAppStore(state => state.application.branding?.background_images)
  const colors = useAppStore(state => state.application.theme?.app)
  return resolveAppBackground(images, colors, useIsForKids(), isPhone())
}

/** The theme's background colour, also where a background image covers it. */
export function useThemeBackgroundColor(): string {
  const colors = useAppStore(state => state.application.theme?.app)
  const background = resolveAppBackground(undefined, colors, useIsForKids(), isPhone())
  return background.kind === 'gradient' ? background.color1 : ''
}

export const useScreenDesign = (type: string): ScreenDesign | undefined =>
  useAppStore(state => state.application.screens?.find(screen => screen.type === type)?.design)
