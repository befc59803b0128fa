// What stands in the frame of an offer: its options, or that the credits don't suffice.
import { useAppStore } from '../../app/stores/appStore'
import type { ContentItem } from '../../schemas/contentItem'
import type { ModalStyle } from '../../styles/globalStyles'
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
  if (state.attempt.kind === 'insufficient') {
    const Insufficient = isSheet ? PPVInsufficientPortrait : PPVInsufficientLandscape
    return (
      <Insufficient
        styling={styling}
        walletBalance={state.walletBalance}
        requiredPrice={state.attempt.price}
        onClose={onClose}
      />
    )
  }
  const Options = isSheet ? PPVOfferPortrait : PPVOfferLandscape
  return <Options {...state} {...{ styling, data, type, showWalletBadge, onClose }} />
}
