// The prices of a title in wallet credits, and whether it is sold at all.
import type { ContentItem } from '../../base/schemas/contentItem'

export type PricedItem = { payperview?: ContentItem['payperview'] }

/** 0 means that this option isn't offered. */
export type PpvPricing = { rent: number; purchase: number }

const pricesOf = (currency: Record<string, unknown> | undefined): PpvPricing => ({
  rent: Number(currency?.credits_rented) || 0,
  purchase: Number(currency?.credits_purchased) || 0,
})

export const getPricing = (item: PricedItem, currencyIso3: string | undefined): PpvPricing =>
  pricesOf(currencyIso3 ? item.payperview?.currencies?.find(({ iso3 }) => iso3 === currencyIso3) : undefined)

export const canAfford = (price: number, balance: number) => balance >= price

/** An invalid price such as "4,99" can't be paid, but the title isn't free, either. */
const isPrice = (credits: unknown) => /^[^-1-9]*[1-9]/.test(String(credits))

const hasPpvPricing = (item: PricedItem): boolean =>
  (item.payperview?.currencies ?? []).some(
    ({ credits_rented, credits_purchased }) => isPrice(credits_rented) || isPrice(credits_purchased),
  )

/** A price in any currency counts: if the operator has forgotten the viewer's currency, the title still isn't free. */
export const isPpvGated = (item: PricedItem): boolean => Boolean(item.payperview?.enable) && hasPpvPricing(item)
