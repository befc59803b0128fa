// An image ad of the operator.
import { useState } from 'react'
import { useJitteredClock } from '../../../base/app/clocks/minuteClock'
import { isTV } from '../../../base/app/device/platform'
import { type AdDates, isAdActive } from '../../../base/app/items/schedule'
import { openExternally } from '../../../base/host/window/openAddress'
import { Image } from '../../../kit/components/images/Image'
import { View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { adTileSizing, usePromotionLayout } from './layout'
import { PromotionFrame, PromotionPressable, type PromotionProps } from './PromotionFrame'

type Ad = AdDates & { image_url?: string; url?: string }

/** The key resets the state for another image, which may load although the last one has failed. */
export const PromotionsAds = (elementProps: PromotionProps<Ad>) => (
  <ImageAd key={elementProps.styling?.image_url} {...elementProps} />
)

function ImageAd(elementProps: PromotionProps<Ad>) {
  const { image_url: imageUrl, url = '', ...dates } = elementProps.styling ?? {}
  // Checks the ad's dates here, because nothing else does in a page's header.
  const isDue = useJitteredClock(now => isAdActive(dates, now))
  const { screenName, sides, marginBottom } = usePromotionLayout()
  const animatorOptions = useFocusStyles({ elementType: 'Rails' })
  const { color, ...look } = useGlobalStyles().getAds()
  const [outcome, setOutcome] = useState<'measured' | 'failed'>()
  if (!imageUrl || !isDue || outcome === 'failed') return null

  return (
    <View style={{ marginLeft: sides.marginLeft, marginBottom }}>
      <PromotionFrame elementProps={elementProps}>
        <PromotionPressable
          elementProps={elementProps}
          testID="ad"
          accessibilityLabel="ad"
          animatorOptions={animatorOptions}
          // On a television, a press must not leave the application.
          onPress={isTV() ? undefined : () => openExternally(url)}
          style={{ ...look, marginRight: sides.marginRight }}
        >
          <Image
            uri={imageUrl}
            contentFit="contain"
            // An SVG image may have no natural size, and then keeps the height of an ad tile.
            onLoad={({ currentTarget }) => currentTarget.naturalWidth > 0 && setOutcome('measured')}
            onError={() => setOutcome('failed')}
            style={{
              width: '100%',
              height: outcome === 'measured' ? 'auto' : adTileSizing(screenName, elementProps.styling).contentHeight,
              borderRadius: look.borderRadius / 2,
            }}
          />
        </PromotionPressable>
      </PromotionFrame>
    </View>
  )
}
