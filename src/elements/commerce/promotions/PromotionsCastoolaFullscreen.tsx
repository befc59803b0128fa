// An ad that fills the screen.
import { useEffect, useEffectEvent, useState } from 'react'
import { isVega } from '../../../base/app/device/platform'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { getRealHeight, getRealWidth, s } from '../../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { hasHostShell, onHostShellMessage, postToHostShell } from '../../../base/host/hostShell'
import { Image } from '../../../kit/components/images/Image'
import { View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { type CastoolaAdResponse, getFullscreenAd } from '../../../services/commerce/displayAds'
import { PromotionFrame, PromotionPressable, type PromotionProps } from './PromotionFrame'
import { SponsoredLabel, useSponsoredLabel } from './SponsoredLabel'
import { usePromotionData } from './usePromotionData'
import { useProxiedImage } from './useProxiedImage'

type Props = PromotionProps<{ publisher_id?: string }> & {
  data?: CastoolaAdResponse
  /** Called when it is known whether there is an ad, and again if the ad's image can't be loaded. */
  onResult?: (hasAd: boolean) => void
}

export function PromotionsCastoolaFullscreen(elementProps: Props) {
  const context = useCurrentScreenName()
  const { isLoading, data } = usePromotionData(elementProps.data, () =>
    getFullscreenAd(context, elementProps.styling ?? {}),
  )
  const imageUrl = useHostShellImage(data?.creatives[0]?.creative_url ?? '')
  const { source, hasFailed, onError } = useProxiedImage(imageUrl)
  const reportResult = useEffectEvent((hasAd: boolean) => elementProps.onResult?.(hasAd))
  const hasAd = imageUrl !== '' && !hasFailed
  const isKnown = hasAd || hasFailed || (!isLoading && !data)
  useEffect(() => {
    if (isKnown) reportResult(hasAd)
  }, [isKnown, hasAd])

  return (
    <View testID="castoolafullscreen_view_container">
      {hasAd && (
        <PromotionFrame elementProps={elementProps}>
          <FullscreenAd elementProps={elementProps} source={source} onError={onError} />
        </PromotionFrame>
      )}
    </View>
  )
}

/** On Vega televisions, a native shell receives the image's address, and responds with the address to show. */
function useHostShellImage(address: string): string {
  const [shellImageUrl, setShellImageUrl] = useState('')
  const usesShell = isVega() && hasHostShell()
  useEffect(() => {
    if (!isVega()) return
    return onHostShellMessage(data => {
      if (typeof data === 'string' && /^(http|data:)/.test(data)) setShellImageUrl(data)
    })
  }, [])
  useEffect(() => {
    if (usesShell && address) postToHostShell({ type: 'CASTOOLA_AD_URL', path: address })
  }, [usesShell, address])
  return shellImageUrl || (usesShell ? '' : address)
}

type AdProps = { elementProps: Props; source: string; onError: () => void }

function FullscreenAd({ elementProps, source, onError }: AdProps) {
  const { isPersonalized, label } = useSponsoredLabel()
  const { top } = useSafeAreaInsets()
  const animatorOptions = useFocusStyles({ elementType: 'Rails' })
  const size = { width: getRealWidth(), height: getRealHeight() }
  const content = (
    <>
      <SponsoredLabel
        size="text-sm"
        testID="castoolafullscreen_profile_view_container"
        textTestID={`castoolafullscreen_profile_text_label${isPersonalized ? '' : '_2'}`}
        style={{
          top: top + s(10),
          left: s(10),
          paddingHorizontal: s(6),
          paddingVertical: s(2),
          borderRadius: 2,
          backgroundColor: '#000000',
        }}
      >
        {label}
      </SponsoredLabel>
      <Image
        key={source}
        uri={source}
        testID="castoolafullscreen_image_view_container"
        onError={onError}
        style={size}
      />
    </>
  )
  const testID = 'castoolafullscreen_view_container_2'
  if (elementProps.railIndex === undefined)
    return (
      <View testID={testID} style={size}>
        {content}
      </View>
    )
  // In a row of a page the ad must be focusable, so that the arrow keys can scroll to it.
  return (
    <PromotionPressable
      elementProps={elementProps}
      testID={testID}
      accessibilityLabel={label}
      animatorOptions={animatorOptions}
      style={size}
    >
      {content}
    </PromotionPressable>
  )
}
