import { expect, test, vi } from 'vitest'
import { createStore } from './createStore'

const makeStore = () =>
  createStore<{ count: number; name: string; add(): void }>(set => ({
    count: 0,
    name: 'a',
    add: () => set(state => ({ count: state.count + 1 })),
  }))

test('a write merges fields into a new state, and keeps the actions', () => {
  const store = makeStore()
  const before = store.getState()
  before.add()
  store.setState({ name: 'b' })
  store.setState(state => ({ count: state.count * 10 }))
  expect(store.getState()).toEqual({ count: 10, name: 'b', add: before.add })
  expect(before.count).toBe(0)
})

test('every write calls every subscriber, even if nothing changes', () => {
  const store = makeStore()
  const listener = vi.fn()
  const stop = store.subscribe(listener)
  store.setState({ name: 'a' })
  store.setState(state => state)
  store.setState({})
  expect(listener).toHaveBeenCalledTimes(3)
  expect(listener.mock.lastCall).toEqual([store.getState(), store.getState()])
  stop()
  store.setState({ name: 'c' })
  expect(listener).toHaveBeenCalledTimes(3)
})

test('an updater that returns undefined changes nothing', () => {
  const store = makeStore()
  store.setState(() => undefined)
  expect(store.getState().name).toBe('a')
})
