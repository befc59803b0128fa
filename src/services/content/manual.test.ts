import { beforeEach, expect, test, vi } from 'vitest'
import { getLoadErrorKey } from '../../base/app/requests/serviceResponse'
import { appStore } from '../../base/app/stores/appStore'
import { cachedManual, loadManual } from './manual'

const item = (question: string, order?: number) => ({ question, answer: '', order })
const openPage = () => new AbortController()
const respond = (body: string, status = 200) => vi.stubGlobal('fetch', async () => new Response(body, { status }))

beforeEach(() => appStore.setState({ faqCache: { language: null, categories: null } }))

test('questions are sorted by their order, and categories stay in the sequence of the file', async () => {
  const file = [
    { category: 'Start', items: [item('c', 3), item('?'), item('a', 1), item('b', 2)] },
    { category: 'Bills', items: [] },
  ]
  respond(JSON.stringify(file))
  const categories = await loadManual('English', openPage().signal)
  expect(categories.map(({ category, items }) => [category, items.map(({ question }) => question)])).toEqual([
    ['Start', ['a', 'b', 'c', '?']],
    ['Bills', []],
  ])
  expect(cachedManual('English')).toEqual(categories)
  expect(cachedManual('Deutsch')).toBeNull()
})

test('invalid categories and questions are skipped, and the others stay', async () => {
  const items = [null, { question: 7, answer: {} }, item('a', 1)]
  respond(JSON.stringify([null, { category: 'Start' }, { category: null, items }, { category: 'Bills', items: [] }]))
  expect(await loadManual('English', openPage().signal)).toEqual([
    { category: '', items: [item('a', 1), item('7')] },
    { category: 'Bills', items: [] },
  ])
})

test.each([
  ['a missing file', '[]', 404, null],
  ['a broken file', '{"category"', 200, null],
  ['a record in place of a list', '{"category":"Start"}', 200, null],
  ['a category without questions', '[{"category":"Start"}]', 200, null],
  ['an empty list, which is valid', '[]', 200, []],
])('a manual from %s is only cached if it is valid', async (_, body, status, expected) => {
  respond(body, status)
  expect(await loadManual('English', openPage().signal).catch(getLoadErrorKey)).toEqual(expected ?? 'error_outage')
  expect(cachedManual('English')).toEqual(expected)
})

test('a response after the page has closed changes nothing', async () => {
  const page = openPage()
  respond('[]')
  const loading = loadManual('English', page.signal)
  page.abort()
  await loading
  expect(appStore.getState().faqCache.language).toBeNull()
})
