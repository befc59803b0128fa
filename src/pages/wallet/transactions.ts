// Converts the account's rentals and purchases to the rows of the wallet.
import { formatUnixDate } from '../../base/app/texts/formatUnixDate'
import { getTranslation } from '../../base/app/texts/texts'
import { toLocalizedUpperCase } from '../../base/app/texts/toLocalizedUpperCase'
import { translateServiceTerm } from '../../base/app/texts/translateServiceTerm'
import { asText, isPlainObject, type PlainObject, recordsOf } from '../../base/schemas/values'
import { accessPeriodText, isLifetime, remainingAccess } from '../../services/commerce/remainingAccess'

export type TransactionRow = {
  type: string
  /** The texts of the columns before the price. */
  cells: [kind: string, content: string, period: string, dates: string]
  amount: string
}

/** Grouped by content type, in the order in which the account lists them. */
export const transactionsOf = (payperview: unknown): TransactionRow[] =>
  (isPlainObject(payperview) ? Object.values(payperview) : []).flatMap(recordsOf).map(rowOf)

const dateOf = (seconds: unknown) => formatUnixDate(Number(seconds) || 0, 'll')
const textOf = (value: unknown) => asText(value) ?? ''

function rowOf(record: PlainObject): TransactionRow {
  const { content, transaction_type, content_type, access_length, access_type, ppv_start, ppv_end } = record
  const type = textOf(transaction_type)
  const name = isPlainObject(content) ? textOf(content.name) : ''
  // Purchases are stored with an end in the distant future, which isn't shown.
  const isOwned = isLifetime(remainingAccess(Number(ppv_start) || 0, Number(ppv_end) || 0))
  return {
    type,
    cells: [
      toLocalizedUpperCase(translateServiceTerm(type)),
      `${getTranslation(textOf(content_type))}: ${name}`,
      isOwned ? getTranslation('lifetime') : accessPeriodText(access_length, access_type),
      isOwned ? dateOf(ppv_start) : `${dateOf(ppv_start)} - ${dateOf(ppv_end)}`,
    ],
    amount: textOf(record.transaction_amount),
  }
}
