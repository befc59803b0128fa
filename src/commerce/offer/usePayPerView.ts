// What an open offer shows of a purchase, from the press to the start of the title. The purchase itself belongs to the
// service, and goes on when the offer is closed.
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { Event } from '../../app/event'
import { useIsCovered } from '../../app/routes/page'
import { useAuthStore } from '../../app/stores/authStore'
import { toCatalogueItem } from '../../content/catalogue/catalogueItems'
import { getOwner } from '../../profiles/service/owner'
import type { ContentItem } from '../../schemas/contentItem'
import { isEntitled } from '../service/entitlements'
import { getPPVImage } from '../service/offerImage'
import { getPricing } from '../service/pricing'
import { checkOpenOrders, hasOpenOrder, type PurchaseOutcome, purchase } from '../service/purchase'
import { displayNameOf } from '../service/recordEntitlement'
import { refreshPurchases } from '../service/refreshPurchases'
import type { TransactionType } from '../service/transaction'
import { refreshWallet } from '../service/wallet'

/** `chosen` is the option that was pressed in this offer, `looks` how often it was asked since what became of it. */
export type Attempt = (PurchaseOutcome | { kind: 'waiting'; text: string }) & {
  chosen?: TransactionType
  looks?: number
}

const OPEN: Attempt = { kind: 'open', text: '' }

/** How long each outcome stands before the offer takes its next step. */
const PAUSES_MS: { [Kind in Attempt['kind']]?: number } = { paid: 4000, refused: 6000, unconfirmed: 5000 }

export type PayPerViewState = ReturnType<typeof usePayPerView>

type Inputs = { data: ContentItem; startContent: () => void; onClose: () => void }

export function usePayPerView({ data, startContent, onClose }: Inputs) {
  const isCovered = useIsCovered()
  const currency = useAuthStore(state => state.user?.customer?.billing_currency)
  const walletBalance = useAuthStore(state => state.walletBalance)
  const offered = toCatalogueItem(data)
  const [attempt, setAttempt] = useState<Attempt>(() => (hasOpenOrder() ? { kind: 'waiting', text: '' } : OPEN))
  // Two presses may come before the next drawing.
  const isAsking = useRef(false)

  async function follow(ask: () => Promise<PurchaseOutcome>, chosen?: TransactionType): Promise<void> {
    if (isAsking.current) return
    isAsking.current = true
    const outcome = await ask()
    isAsking.current = false
    setAttempt(({ looks = 0 }) => ({ ...outcome, chosen, looks: looks + 1 }))
  }

  function submit(chosen: TransactionType): void {
    if (attempt.kind !== 'open') return
    setAttempt({ kind: 'waiting', text: '', chosen })
    void follow(() => purchase(offered, chosen), chosen)
  }

  const startIfPaid = useEffectEvent(() => {
    if (attempt.kind === 'open' && !isAsking.current && !isCovered && isEntitled(data)) startContent()
  })
  // The caller may not have heard yet of a payment that came through while no offer was open, or on another device.
  const begin = useEffectEvent(async (isOpen: () => boolean) => {
    if (attempt.kind === 'waiting') return follow(() => checkOpenOrders(data))
    if (isEntitled(data)) return startContent()
    void refreshWallet()
    await refreshPurchases(getOwner())
    if (isOpen()) startIfPaid()
  })
  useEffect(() => {
    let isOpen = true
    void begin(() => isOpen)
    return () => {
      isOpen = false
    }
  }, [])

  const goOn = useEffectEvent(() => {
    if (attempt.kind === 'unconfirmed') void follow(() => checkOpenOrders(data), attempt.chosen)
    else if (attempt.kind === 'refused') setAttempt({ kind: 'open', text: attempt.text })
    // A reminder may have led the viewer to another page.
    else if (isCovered) onClose()
    else {
      startContent()
      if (data._contentType === 'Channels') Event.emit('player_reload')
    }
  })
  useEffect(() => {
    const { kind, looks = 1 } = attempt
    const pause = PAUSES_MS[kind]
    // The doubt may last for a day.
    const timer = pause && setTimeout(goOn, kind === 'unconfirmed' ? looks * pause : pause)
    return () => clearTimeout(timer)
  }, [attempt])

  const { rent: rentPrice, purchase: purchasePrice } = getPricing(offered, currency)
  const image = getPPVImage(data._contentType, data)
  const { rule } = offered.payperview ?? {}
  return { attempt, walletBalance, rentPrice, purchasePrice, rule, displayName: displayNameOf(data), image, submit }
}
