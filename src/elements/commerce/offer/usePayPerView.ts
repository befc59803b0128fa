// The state of an open offer. Closing the offer doesn't cancel a purchase.
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { Event } from '../../../base/app/event'
import { useIsCovered } from '../../../base/app/routes/page'
import { useAuthStore } from '../../../base/app/stores/authStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { hasPaidAccess } from '../../../services/commerce/entitlements'
import { getPPVImage } from '../../../services/commerce/offerImage'
import { getPricing } from '../../../services/commerce/pricing'
import { checkOpenOrders, hasOpenOrder, type PurchaseOutcome, purchase } from '../../../services/commerce/purchase'
import { contentTypeLabelKey } from '../../../services/commerce/recordEntitlement'
import { refreshPurchases } from '../../../services/commerce/refreshPurchases'
import type { TransactionType } from '../../../services/commerce/transaction'
import { refreshWallet } from '../../../services/commerce/wallet'
import { toCatalogueItem } from '../../../services/content/catalogue/catalogueItems'
import { getOwner } from '../../../services/profiles/owner'

/** `chosen`: the option that was pressed in this offer. `checks`: how often the outcome of the order was requested. */
export type PurchaseAttempt = (PurchaseOutcome | { kind: 'waiting'; text: string }) & {
  chosen?: TransactionType
  checks?: number
}

const OPEN: PurchaseAttempt = { kind: 'open', text: '' }

/** The minimum time for which these outcomes are shown before the offer continues. */
const OUTCOME_DURATIONS_MS: { [Kind in PurchaseAttempt['kind']]?: number } = {
  paid: 4000,
  refused: 6000,
  unconfirmed: 5000,
}

export type PayPerViewState = ReturnType<typeof usePayPerView>

type Inputs = { data: ContentItem; startContent: () => void; onClose: () => void }

export function usePayPerView({ data, startContent, onClose }: Inputs) {
  const isCovered = useIsCovered()
  const currency = useAuthStore(state => state.user?.customer?.billing_currency)
  const walletBalance = useAuthStore(state => state.walletBalance)
  const offered = toCatalogueItem(data)
  const [attempt, setAttempt] = useState<PurchaseAttempt>(() => (hasOpenOrder() ? { kind: 'waiting', text: '' } : OPEN))
  // A ref, not the state: a second press may come before the next render.
  const isRequesting = useRef(false)

  async function showOutcome(request: () => Promise<PurchaseOutcome>, chosen?: TransactionType): Promise<void> {
    if (isRequesting.current) return
    isRequesting.current = true
    const outcome = await request()
    isRequesting.current = false
    setAttempt(({ checks = 0 }) => ({ ...outcome, chosen, checks: checks + 1 }))
  }

  function submit(chosen: TransactionType): void {
    if (attempt.kind !== 'open') return
    setAttempt({ kind: 'waiting', text: '', chosen })
    void showOutcome(() => purchase(offered, chosen), chosen)
  }

  const startIfPaid = useEffectEvent(() => {
    if (attempt.kind === 'open' && !isRequesting.current && !isCovered && hasPaidAccess(data)) startContent()
  })
  // When the offer opens, checks whether the item is already paid for, for example on another device.
  const openOffer = useEffectEvent(async (isOpen: () => boolean) => {
    if (attempt.kind === 'waiting') return showOutcome(() => checkOpenOrders(data))
    if (hasPaidAccess(data)) return startContent()
    void refreshWallet()
    await refreshPurchases(getOwner())
    if (isOpen()) startIfPaid()
  })
  useEffect(() => {
    let isOpen = true
    void openOffer(() => isOpen)
    return () => {
      isOpen = false
    }
  }, [])

  const continueOffer = useEffectEvent(() => {
    if (attempt.kind === 'unconfirmed') void showOutcome(() => checkOpenOrders(data), attempt.chosen)
    else if (attempt.kind === 'refused') setAttempt({ kind: 'open', text: attempt.text })
    // If another page covers the offer, the item doesn't start, because the viewer doesn't expect it then.
    else if (isCovered) onClose()
    else {
      startContent()
      if (data._contentType === 'Channels') Event.emit('player_reload')
    }
  })
  useEffect(() => {
    const { kind, checks = 1 } = attempt
    const delay = OUTCOME_DURATIONS_MS[kind]
    // The checks become less frequent, as an order may stay unconfirmed for a long time.
    const timer = delay && setTimeout(continueOffer, kind === 'unconfirmed' ? checks * delay : delay)
    return () => clearTimeout(timer)
  }, [attempt])

  const { rent: rentPrice, purchase: purchasePrice } = getPricing(offered, currency)
  const image = getPPVImage(data._contentType, data)
  const { rule } = offered.payperview ?? {}
  return {
    attempt,
    walletBalance,
    rentPrice,
    purchasePrice,
    rule,
    displayName: contentTypeLabelKey(data),
    image,
    submit,
  }
}
