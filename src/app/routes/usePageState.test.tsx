import { act } from 'react'
import { expect, test } from 'vitest'
import { mount } from '../mount.fixture'
import { RouteContext } from './page'
import { usePageState } from './usePageState'

let inStore = 'first feed'
let page: ReturnType<typeof usePageState<string>> | undefined

function Page() {
  page = usePageState(() => inStore)
  return null
}

const open = (route: { key: string; name: string }) =>
  mount(
    <RouteContext value={route}>
      <Page />
    </RouteContext>,
  )

test('a page that is built anew keeps what it was opened with, or has chosen since', () => {
  const route = { key: 'Feed-1', name: 'Feed' }
  open(route)()
  inStore = 'second feed'
  const close = open(route)
  expect(page?.[0]).toBe('first feed')
  act(() => page?.[1]('its third article'))
  close()
  open(route)
  expect(page?.[0]).toBe('its third article')
  open({ key: 'Feed-2', name: 'Feed' })
  expect(page?.[0]).toBe('second feed')
})
