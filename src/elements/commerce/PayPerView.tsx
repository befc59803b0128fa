// Offers to rent or to buy an item.
import { useEffect, useEffectEvent, useState } from 'react'
import { warnOperator } from '../../base/app/deployment/warnOperator'
import { isPhone } from '../../base/app/device/platform'
import { getCurrentScreenNameByRef } from '../../base/app/routes/currentScreen'
import { authStore, useAuthStore } from '../../base/app/stores/authStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import { showToast } from '../../kit/components/toasts/showToast'
import { BottomSheet } from '../../kit/modals/BottomSheet'
import { lazyDialogContent } from '../../kit/modals/lazyDialogContent'
import { ModalShell } from '../../kit/modals/ModalShell'
import type { ModalStyle } from '../../kit/styles/globalStyles'
import { useMarkOfferOpen } from '../../services/commerce/openOffer'
import { getPricing } from '../../services/commerce/pricing'

const Offer = lazyDialogContent(async () => (await import('./offer/Offer')).Offer)

type Props = {
  styling: ModalStyle
  setShowModal: (show: boolean) => void
  data: ContentItem
  /** The type of the offered item: a content type, "Program", or the name of a screen. */
  type?: string
  startContent?: () => void
}

/** The prices of a title depend on the customer's currency. */
function warnOfMissingPrice({ name, _id }: ContentItem): void {
  const { user } = authStore.getState()
  if (!user) return
  const currency = user.customer?.billing_currency
  const field = user.customer ? 'user.customer.billing_currency' : 'user.customer'
  warnOperator(
    currency
      ? `"${name}" (_id ${_id}) has no price in ${currency}, the currency of this account`
      : `The response to the sign-in has no ${field}, so this account can't buy anything`,
  )
}

export function PayPerView({ styling, setShowModal, data, type, startContent }: Props) {
  const currency = useAuthStore(state => state.user?.customer?.billing_currency)
  const [isSheet] = useState(() => isPhone() && !getCurrentScreenNameByRef().includes('Player'))
  const { rent, purchase } = getPricing(data, currency)
  const hasPrice = Boolean(data._id) && (rent > 0 || purchase > 0)
  const close = () => setShowModal(false)
  useMarkOfferOpen()

  const closeUnavailable = useEffectEvent(() => {
    showToast('ppv_unavailable', 'error')
    warnOfMissingPrice(data)
    close()
  })
  useEffect(() => {
    if (!hasPrice) closeUnavailable()
  }, [hasPrice])

  if (!hasPrice) return null
  const offer = (
    <Offer key={data._id} {...{ styling, data, type, isSheet }} startContent={startContent ?? close} onClose={close} />
  )
  return isSheet ? (
    <BottomSheet backgroundColor={styling.background_color} onClose={close}>
      {offer}
    </BottomSheet>
  ) : (
    <ModalShell onClose={close}>{offer}</ModalShell>
  )
}
