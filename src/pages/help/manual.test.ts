import { beforeEach, expect, test, vi } from 'vitest'
import { getLoadErrorKey } from '../../app/requests/serviceResponse'
import { appStore } from '../../app/stores/appStore'
import { cachedManual, loadManual } from './manual'

const item = (question: string, order?: number) => ({ question, answer: '', order })
const open = () => new AbortController()
const answer = (body: string, status = 200) => vi.stubGlobal('fetch', async () => new Response(body, { status }))

beforeEach(() => appStore.setState({ faqCache: { language: null, categories: null } }))

test('questions stand by their order, categories as in the file', async () => {
  const file = [
    { category: 'Start', items: [item('c', 3), item('?'), item('a', 1), item('b', 2)] },
    { category: 'Bills', items: [] },
  ]
  answer(JSON.stringify(file))
  const categories = await loadManual('English', open().signal)
  expect(categories.map(({ category, items }) => [category, items.map(({ question }) => question)])).toEqual([
    ['Start', ['a', 'b', 'c', '?']],
    ['Bills', []],
  ])
  expect(cachedManual('English')).toEqual(categories)
  expect(cachedManual('Deutsch')).toBeNull()
})

test('what is no category, or no question, takes no others with it', async () => {
  const items = [null, { question: 7, answer: {} }, item('a', 1)]
  answer(JSON.stringify([null, { category: 'Start' }, { category: null, items }, { category: 'Bills', items: [] }]))
  expect(await loadManual('English', open().signal)).toEqual([
    { category: '', items: [item('a', 1), item('7')] },
    { category: 'Bills', items: [] },
  ])
})

test.each([
  ['a missing file', '[]', 404, null],
  ['a broken file', '{"category"', 200, null],
  ['a record in place of a list', '{"category":"Start"}', 200, null],
  ['a category without questions', '[{"category":"Start"}]', 200, null],
  ['an empty list, which is an answer', '[]', 200, []],
])('%s', async (_, body, status, kept) => {
  answer(body, status)
  expect(await loadManual('English', open().signal).catch(getLoadErrorKey)).toEqual(kept ?? 'error_outage')
  expect(cachedManual('English')).toEqual(kept)
})

test('a late answer changes nothing', async () => {
  const page = open()
  answer('[]')
  const loading = loadManual('English', page.signal)
  page.abort()
  await loading
  expect(appStore.getState().faqCache.language).toBeNull()
})
