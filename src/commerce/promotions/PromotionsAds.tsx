// A picture of the operator's own, as wide as the page.
import { useState } from 'react'
import { useJitteredClock } from '../../app/clocks/minuteClock'
import { isTV } from '../../app/device/platform'
import { type AdDates, isAdActive } from '../../app/items/schedule'
import { Image } from '../../components/images/Image'
import { View } from '../../focus/primitives'
import { openExternally } from '../../host/window/openAddress'
import { useFocusStyles } from '../../styles/focusStyles'
import { useGlobalStyles } from '../../styles/globalStyles'
import { PromotionFrame, PromotionPressable, type PromotionProps } from './PromotionFrame'
import { adTileSizing, usePromotionLayout } from './promotionLayout'

type Ad = AdDates & { image_url?: string; url?: string }

/** Each picture has its own chance to come. */
export const PromotionsAds = (row: PromotionProps<Ad>) => <PictureAd key={row.styling?.image_url} {...row} />

function PictureAd(row: PromotionProps<Ad>) {
  const { image_url: picture, url = '', ...dates } = row.styling ?? {}
  // Above a page nobody else asks.
  const isDue = useJitteredClock(now => isAdActive(dates, now))
  const { screenName, sides, marginBottom } = usePromotionLayout()
  const animatorOptions = useFocusStyles({ elementType: 'Rails' })
  const { color, ...look } = useGlobalStyles().getAds()
  const [outcome, setOutcome] = useState<'measured' | 'failed'>()
  if (!picture || !isDue || outcome === 'failed') return null

  return (
    <View style={{ marginLeft: sides.marginLeft, marginBottom }}>
      <PromotionFrame row={row}>
        <PromotionPressable
          row={row}
          testID="ad"
          accessibilityLabel="ad"
          animatorOptions={animatorOptions}
          // A television has no way back from a web page.
          onPress={isTV() ? undefined : () => openExternally(url)}
          style={{ ...look, marginRight: sides.marginRight }}
        >
          <Image
            uri={picture}
            contentFit="contain"
            // Some drawings have no size of their own.
            onLoad={({ currentTarget }) => currentTarget.naturalWidth > 0 && setOutcome('measured')}
            onError={() => setOutcome('failed')}
            style={{
              width: '100%',
              height: outcome === 'measured' ? 'auto' : adTileSizing(screenName, row.styling).contentHeight,
              borderRadius: look.borderRadius / 2,
            }}
          />
        </PromotionPressable>
      </PromotionFrame>
    </View>
  )
}
