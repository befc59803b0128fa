import { expect, test } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { profileStore } from '../../app/stores/profileStore'
import { setTranslations } from '../../app/texts/texts'
import { transactionsOf } from './transactions'

const rental = {
  content: { name: 'Harbour' },
  content_type: 'Movie',
  transaction_type: 'rental',
  transaction_amount: 3,
  access_type: 'day',
  access_length: 2,
  ppv_start: 1767225600,
  ppv_end: 1767398400,
}

test('transactions are listed kind by kind, and what a record lacks stays empty', () => {
  appStore.setState({ selectedLanguage: 'English' })
  setTranslations([{ language: 'English', translations: { movie: 'Film', days: 'days' } }])
  const rows = transactionsOf({
    movies: [rental, null],
    other: 'none',
    channels: [{ ...rental, transaction_type: null }],
  })
  expect(rows.map(({ type }) => type)).toEqual(['rental', ''])
  expect(rows[0]).toEqual({
    type: 'rental',
    name: 'Harbour',
    cells: ['RENTAL', 'Film: Harbour', '2 days', 'Jan 1, 2026 - Jan 3, 2026'],
    amount: '3',
  })
  for (const nothing of [undefined, [], {}, { movies: [] }]) expect(transactionsOf(nothing)).toEqual([])
})

test('a child is not told which titles of a higher age the account has paid for', () => {
  const rated = (name: string, rating: string) => ({
    ...rental,
    content: { name, parental: { ratings: [{ iso3: 'NLD', rating }] } },
  })
  appStore.setState({
    application: { settings: { agerating: { ratings: [{ name: '16', type: 'Young Adults 16+' }] } } },
  })
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  const namesFor = (index: number) => {
    profileStore.setState({ currentProfile: { parental: { index } } })
    return transactionsOf({ movies: [rated('Harbour', ''), rated('Night', '16')] }).map(({ name }) => name)
  }
  expect(namesFor(0)).toEqual(['Harbour'])
  expect(namesFor(4)).toEqual(['Harbour', 'Night'])
})
