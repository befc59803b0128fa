/*
 * Shows a provider's logo in a strip at the bottom of a tile's image and tells other components
 * how tall that strip is. The bar and the height hook share both the logo lookup and the height
 * formula, so they agree on whether there is a bar and on its size. The theme has to switch the
 * logo on, and the content store has to yield a URL for the provider.
 */
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { getProviderLogoUrl } from '../../../services/content/catalogue/providerLogos'
import { View } from '../../focus/primitives'
import { Image } from '../images/Image'

type Provider = { name?: string } | undefined
type ImageHeight = Pick<TileSizing, 'imageHeight'>

/**
 * The height is 13% of the image's height within fixed bounds. If `s` left numbers unchanged, 180
 * would give 23.4 and so 23, 100 would be raised to 14 and 300 lowered to 28.
 */
const getProviderBarHeight = ({ imageHeight }: ImageHeight): number =>
  Math.round(Math.max(s(14), Math.min(s(28), imageHeight * 0.13)))

/**
 * Both stores are read before the decision so that the hooks run on every render.
 */
function useProviderLogo(provider: Provider): string | undefined {
  const isWanted = useAppStore(state => state.application.theme?.provider_logo?.show === true)
  const logo = useContentStore(state => getProviderLogoUrl(provider, state.providerLogos))
  return isWanted ? logo : undefined
}

/**
 * Gives 0 in exactly the cases where `ProviderLogoBar` renders nothing.
 */
export const useProviderLogoBarHeight = (provider: Provider, sizing: ImageHeight): number =>
  useProviderLogo(provider) ? getProviderBarHeight(sizing) : 0

type Props = { provider: Provider; sizing: ImageHeight; testIDPrefix: string }

/** A bar along the bottom of a tile's image, with the logo of the title's provider. */
export function ProviderLogoBar({ provider, sizing, testIDPrefix }: Props) {
  const look = useAppStore(state => state.application.theme?.provider_logo)
  const logo = useProviderLogo(provider)
  if (!logo) return null
  return (
    <View
      testID={`${testIDPrefix}_provider_bar_view_container`}
      aria-label={provider?.name}
      style={{
        position: 'absolute',
        right: 0,
        bottom: 0,
        left: 0,
        height: getProviderBarHeight(sizing),
        alignItems: 'center',
        justifyContent: 'center',
        overflow: 'hidden',
        borderRadius: s(Number(look?.border_radius)),
        backgroundColor: look?.background_color,
      }}
    >
      <Image
        uri={logo}
        contentFit="contain"
        testID={`${testIDPrefix}_provider_bar_image_element`}
        style={{ width: '70%', height: '72%' }}
      />
    </View>
  )
}
