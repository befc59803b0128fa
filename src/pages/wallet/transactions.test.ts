import { beforeAll, expect, test } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { setTranslations } from '../../base/app/texts/texts'
import { accessEnd } from '../../services/commerce/recordEntitlement'
import { transactionsOf } from './transactions'

const rental = {
  content: { name: 'Harbour' },
  content_type: 'Movie',
  transaction_type: 'rental',
  transaction_amount: 3,
  access_type: 'day',
  access_length: 2,
  ppv_start: new Date(2026, 0, 1).getTime() / 1000,
  ppv_end: new Date(2026, 0, 3).getTime() / 1000,
}

beforeAll(() => {
  appStore.setState({ selectedLanguage: 'English' })
  const translations = { movie: 'Film', days: 'days', rental: 'Rented', lifetime: 'Yours to keep' }
  setTranslations([{ language: 'English', translations }])
})

test('a purchase has no end date', () => {
  const ppv_end = accessEnd('purchase', undefined, rental.ppv_start)
  const [row] = transactionsOf({ movies: [{ ...rental, transaction_type: 'purchase', ppv_end }] })
  expect(row?.cells.slice(2)).toEqual(['Yours to keep', 'Jan 1, 2026'])
})

test('transactions are grouped by content type, and missing fields stay empty', () => {
  const rows = transactionsOf({
    movies: [rental, null],
    other: 'none',
    channels: [{ ...rental, transaction_type: null }],
    series: [
      { ...rental, access_type: 'Days' },
      { ...rental, access_length: undefined },
      { ...rental, access_type: undefined },
    ],
  })
  expect(rows.slice(0, 2).map(({ type }) => type)).toEqual(['rental', ''])
  expect(rows.slice(2).map(({ cells }) => cells[2])).toEqual(['2 days', '', ''])
  expect(rows[0]).toEqual({
    type: 'rental',
    cells: ['RENTED', 'Film: Harbour', '2 days', 'Jan 1, 2026 - Jan 3, 2026'],
    amount: '3',
  })
  for (const nothing of [undefined, [], {}, { movies: [] }]) expect(transactionsOf(nothing)).toEqual([])
})
