// The content of an offer: its options, or the message that the credits aren't sufficient.
import { useAppStore } from '../../../base/app/stores/appStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { LiveRegion } from '../../../kit/components/texts/LiveRegion'
import type { ModalStyle } from '../../../kit/styles/globalStyles'
import { PPVInsufficientLandscape, PPVInsufficientPortrait } from './PPVInsufficient'
import { PPVOfferLandscape, PPVOfferPortrait } from './PPVOffer'
import { usePayPerView } from './usePayPerView'

type Props = {
  styling: ModalStyle
  data: ContentItem
  type?: string
  isSheet: boolean
  startContent: () => void
  onClose: () => void
}

export function Offer({ styling, data, type, isSheet, startContent, onClose }: Props) {
  const showWalletBadge = useAppStore(state => Boolean(state.product?.settings?.wallet_enabled))
  const state = usePayPerView({ data, startContent, onClose })
  const { attempt, walletBalance } = state
  const Options = isSheet ? PPVOfferPortrait : PPVOfferLandscape
  const Insufficient = isSheet ? PPVInsufficientPortrait : PPVInsufficientLandscape
  return (
    <>
      {attempt.kind !== 'insufficient' && <Options {...state} {...{ styling, data, type, showWalletBadge, onClose }} />}
      <LiveRegion>
        {attempt.kind === 'insufficient' && (
          <Insufficient {...{ styling, walletBalance, onClose }} requiredPrice={attempt.price} />
        )}
      </LiveRegion>
    </>
  )
}
