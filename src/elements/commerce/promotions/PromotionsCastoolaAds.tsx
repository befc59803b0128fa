// A billboard: an ad from the ad server.
import { isPhone, isWeb } from '../../../base/app/device/platform'
import { getRealHeight, getRealWidth, s } from '../../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { openExternally } from '../../../base/host/window/openAddress'
import { Image } from '../../../kit/components/images/Image'
import { RemoteImageHeightWidth } from '../../../kit/components/images/RemoteImageHeightWidth'
import { View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import {
  type CastoolaAdResponse,
  fireTrackers,
  getCastoolaAds,
  isWebAddress,
} from '../../../services/commerce/displayAds'
import { adTileSizing, usePromotionLayout } from './layout'
import { PromotionFrame, PromotionPressable, type PromotionProps } from './PromotionFrame'
import { SponsoredLabel, useSponsoredLabel } from './SponsoredLabel'
import { usePromotionData } from './usePromotionData'
import { useProxiedImage } from './useProxiedImage'

type Props = PromotionProps<{ publisher_id?: string }> & { data?: CastoolaAdResponse }

export function PromotionsCastoolaAds(elementProps: Props) {
  const context = useCurrentScreenName()
  const { data: ad } = usePromotionData(elementProps.data, () => getCastoolaAds(context, elementProps.styling ?? {}))
  const imageUrl = ad?.creatives[0]?.creative_url
  return ad && imageUrl ? <Billboard elementProps={elementProps} ad={ad} imageUrl={imageUrl} /> : null
}

const canOpenWebPage = () => isWeb() || isPhone()

function openAd({ click_url, click_trackers }: CastoolaAdResponse): void {
  if (!canOpenWebPage() || !isWebAddress(click_url)) return
  fireTrackers(click_trackers)
  openExternally(click_url)
}

type BillboardProps = { elementProps: Props; ad: CastoolaAdResponse; imageUrl: string }

function Billboard({ elementProps, ad, imageUrl }: BillboardProps) {
  const { screenName, sides, marginBottom } = usePromotionLayout()
  const { source, hasFailed, onError } = useProxiedImage(imageUrl)
  const { isPersonalized, label } = useSponsoredLabel()
  const animatorOptions = useFocusStyles({ elementType: 'Rails' })
  const { color, ...look } = useGlobalStyles().getAds()
  if (hasFailed) return null

  const tile = adTileSizing(screenName, elementProps.styling)
  const isFirstOnPage = elementProps.railIndex === 0 && screenName !== ScreenNames.Home
  const inset = s(2)
  const badgeEdge = s(isPhone() ? 6 : 8)
  const borderRadius = look.borderRadius / 2
  return (
    <View style={{ marginTop: isFirstOnPage ? s(12) : 0, marginBottom }}>
      <PromotionFrame elementProps={elementProps}>
        <PromotionPressable
          elementProps={elementProps}
          testID="castoolaads_button_action"
          accessibilityLabel={label}
          animatorOptions={animatorOptions}
          onPress={() => openAd(ad)}
          style={[
            look,
            sides,
            !isPhone() && { height: tile.contentHeight, justifyContent: 'center', overflow: 'hidden' },
          ]}
        >
          <SponsoredLabel
            size="text-xs"
            testID="castoolaads_text_view_container"
            textTestID={`castoolaads_${isPersonalized ? 'sponsored_personalized' : 'sponsered'}_text_label`}
            style={{
              top: badgeEdge,
              left: badgeEdge,
              paddingHorizontal: s(4),
              paddingVertical: s(1),
              borderRadius: '0 2px 2px 2px',
              backgroundColor: '#444444',
            }}
          >
            {label}
          </SponsoredLabel>
          <View
            testID="castoolaads_image_view_container"
            style={{ margin: inset, alignItems: 'center', justifyContent: 'center', borderRadius: look.borderRadius }}
          >
            {isPhone() ? (
              <RemoteImageHeightWidth
                uri={source}
                contentFit="contain"
                desiredWidth={getRealWidth() - sides.marginLeft - sides.marginRight - 2 * look.borderWidth - 2 * inset}
                desiredHeight={0.3 * getRealHeight()}
                testID="castoolaads_image_element"
                onError={onError}
                style={{ marginVertical: 0, borderRadius }}
              />
            ) : (
              <Image
                key={source}
                uri={source}
                contentFit="contain"
                testID="castoolaads_image_element"
                onError={onError}
                style={{ width: '100%', height: tile.imageHeight - 2 * inset, borderRadius }}
              />
            )}
          </View>
        </PromotionPressable>
      </PromotionFrame>
    </View>
  )
}
