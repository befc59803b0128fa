// An ad that fills the screen. How long it stays is decided by whoever shows it.
import { useEffect, useEffectEvent, useState } from 'react'
import { isVega } from '../../app/device/platform'
import { useSafeAreaInsets } from '../../app/layout/insets'
import { getRealHeight, getRealWidth, s } from '../../app/layout/sizes'
import { useCurrentScreenName } from '../../app/routes/currentScreen'
import { Image } from '../../components/images/Image'
import { View } from '../../focus/primitives'
import { hasHostShell, onHostShellMessage, postToHostShell } from '../../host/hostShell'
import { useFocusStyles } from '../../styles/focusStyles'
import { type CastoolaAdResponse, getFullscreenAd } from '../service/displayAds'
import { PromotionFrame, PromotionPressable, type PromotionProps } from './PromotionFrame'
import { SponsoredLabel, useSponsored } from './SponsoredLabel'
import { usePromotionData } from './usePromotionData'
import { useProxiedPicture } from './useProxiedPicture'

type Props = PromotionProps<{ publisher_id?: string }> & {
  data?: CastoolaAdResponse
  /** Told whether there is an ad, once that is known. */
  onAnswer?: (hasAd: boolean) => void
}

export function PromotionsCastoolaFullscreen(row: Props) {
  const context = useCurrentScreenName()
  const { isAwaited, data } = usePromotionData(row.data, () => getFullscreenAd(context, row.styling ?? {}))
  const picture = usePictureOfShell(data?.creatives[0]?.creative_url ?? '')
  const { source, hasFailed, onError } = useProxiedPicture(picture)
  const tell = useEffectEvent((hasAd: boolean) => row.onAnswer?.(hasAd))
  const hasAd = picture !== '' && !hasFailed
  const isKnown = hasAd || hasFailed || (!isAwaited && !data)
  useEffect(() => {
    if (isKnown) tell(hasAd)
  }, [isKnown, hasAd])

  return (
    <View testID="castoolafullscreen_view_container">
      {hasAd && (
        <PromotionFrame row={row}>
          <FullscreenAd row={row} source={source} onError={onError} />
        </PromotionFrame>
      )}
    </View>
  )
}

/** A shell around this page fetches the picture itself, and answers with an address that it can show. */
function usePictureOfShell(address: string): string {
  const [answered, setAnswered] = useState('')
  const asksShell = isVega() && hasHostShell()
  useEffect(() => {
    if (!isVega()) return
    return onHostShellMessage(data => {
      if (typeof data === 'string' && /^(http|data:)/.test(data)) setAnswered(data)
    })
  }, [])
  useEffect(() => {
    if (asksShell && address) postToHostShell({ type: 'CASTOOLA_AD_URL', path: address })
  }, [asksShell, address])
  return answered || (asksShell ? '' : address)
}

type AdProps = { row: Props; source: string; onError: () => void }

function FullscreenAd({ row, source, onError }: AdProps) {
  const { isPersonalized, label } = useSponsored()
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
  if (row.railIndex === undefined)
    return (
      <View testID={testID} style={size}>
        {content}
      </View>
    )
  // Among the rows of a page the arrows must be able to bring it into view.
  return (
    <PromotionPressable
      row={row}
      testID={testID}
      accessibilityLabel={label}
      animatorOptions={animatorOptions}
      style={size}
    >
      {content}
    </PromotionPressable>
  )
}
