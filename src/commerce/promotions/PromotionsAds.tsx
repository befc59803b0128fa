// A picture of the operator's own, as wide as the page.
import { useState } from 'react'
import { Image } from '../../components/images/Image'
import { View } from '../../focus/primitives'
import { useFocusStyles } from '../../styles/focusStyles'
import { useGlobalStyles } from '../../styles/globalStyles'
import { PromotionFrame, PromotionPressable, type PromotionProps } from './PromotionFrame'
import { adTile, usePromotionPlace } from './promotionPlace'

export function PromotionsAds(row: PromotionProps<{ image_url?: string }>) {
  const address = row.styling?.image_url
  const { screenName, sides, marginBottom } = usePromotionPlace()
  const animatorOptions = useFocusStyles({ elementType: 'Rails' })
  const { color, ...look } = useGlobalStyles().getAds()
  const [outcome, setOutcome] = useState<'measured' | 'failed'>()
  if (!address || outcome === 'failed') return null

  return (
    <View style={{ marginLeft: sides.marginLeft, marginBottom }}>
      <PromotionFrame row={row}>
        <PromotionPressable
          row={row}
          testID="ad"
          accessibilityLabel="ad"
          animatorOptions={animatorOptions}
          style={{ ...look, marginRight: sides.marginRight }}
        >
          <Image
            uri={address}
            contentFit="contain"
            // Some drawings have no size of their own.
            onLoad={({ currentTarget }) => currentTarget.naturalWidth > 0 && setOutcome('measured')}
            onError={() => setOutcome('failed')}
            style={{
              width: '100%',
              height: outcome === 'measured' ? 'auto' : adTile(screenName, row.styling).contentHeight,
              borderRadius: look.borderRadius / 2,
            }}
          />
        </PromotionPressable>
      </PromotionFrame>
    </View>
  )
}
