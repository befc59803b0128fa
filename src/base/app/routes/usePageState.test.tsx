import { act } from 'react'
import { expect, test } from 'vitest'
import { mount } from '../mount.fixture'
import { RouteContext } from './page'
import { usePageState } from './usePageState'

let storedValue = 'first feed'
let page: ReturnType<typeof usePageState<string>> | undefined

function Page() {
  page = usePageState(() => storedValue)
  return null
}

const open = (route: { key: string; name: string }) =>
  mount(
    <RouteContext value={route}>
      <Page />
    </RouteContext>,
  )

test('a remounted page keeps its state, and a newly opened one reads the current value', () => {
  const route = { key: 'Feed-1', name: 'Feed' }
  open(route)()
  storedValue = 'second feed'
  const close = open(route)
  expect(page?.[0]).toBe('first feed')
  act(() => page?.[1]('its third article'))
  close()
  open(route)
  expect(page?.[0]).toBe('its third article')
  open({ key: 'Feed-2', name: 'Feed' })
  expect(page?.[0]).toBe('second feed')
})
