import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type DescriptorLoadStatus, startDescriptorLoading } from './descriptorLoading'

beforeEach(() => {
  vi.useFakeTimers()
  // Without jitter, so that each delay has its full length.
  vi.spyOn(Math, 'random').mockReturnValue(1)
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

type Outcome = boolean | 'fails'

// The loads return the given outcomes in sequence. `after` advances the clock, and returns the number of started loads
// and the state.
function start(waitsForConnection: boolean, outcomes: Outcome[]) {
  let state: DescriptorLoadStatus = 'loading'
  let loads = 0
  const loading = startDescriptorLoading({
    waitsForConnection,
    report: next => {
      state = next
    },
    load: async () => {
      const outcome = outcomes[loads++]
      if (outcome === undefined) throw new Error('one load too many')
      if (outcome === 'fails') throw new Error('down')
      return { success: outcome }
    },
  })
  const after = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    return [loads, state]
  }
  return { ...loading, after }
}

test('with a connection the descriptor is loaded at once, and only once', async () => {
  const { setConnected, after } = start(true, [true])
  setConnected(false)
  expect(await after(1000)).toEqual([0, 'loading'])
  setConnected(true)
  expect(await after(0)).toEqual([1, 'loaded'])
  setConnected(false)
  setConnected(true)
  expect(await after(60_000)).toEqual([1, 'loaded'])
})

test.each([true, false])(
  'a service that fails is requested with growing delays until it responds (television: %s)',
  async tv => {
    const { setConnected, after } = start(tv, [...Array<Outcome>(5).fill('fails'), true])
    setConnected(true)
    expect(await after(0)).toEqual([1, 'error'])
    expect(await after(1500)).toEqual([2, 'error'])
    expect(await after(5999)).toEqual([2, 'error'])
    expect(await after(130_000)).toEqual([5, 'error'])
    expect(await after(300_000)).toEqual([6, 'loaded'])
    expect(await after(600_000)).toEqual([6, 'loaded'])
  },
)

test('the viewer can retry several times after a failure', async () => {
  const { setConnected, retry, after } = start(true, ['fails', 'fails', true])
  setConnected(true)
  expect(await after(0)).toEqual([1, 'error'])
  await retry()
  expect(await after(0)).toEqual([2, 'error'])
  await Promise.all([retry(), retry()])
  expect(await after(60_000)).toEqual([3, 'loaded'])
})

test('a television that loses its network before a retry waits for the connection', async () => {
  const { setConnected, retry, after } = start(true, ['fails', false, true])
  setConnected(true)
  await after(0)
  setConnected(false)
  await retry()
  expect(await after(0)).toEqual([2, 'offline'])
  setConnected(true)
  expect(await after(0)).toEqual([3, 'loaded'])
})

test('a television waits for its connection, and then retries until the descriptor loads', async () => {
  const { setConnected, after } = start(true, [false, 'fails', true])
  setConnected(false)
  expect(await after(2999)).toEqual([0, 'loading'])
  expect(await after(1)).toEqual([1, 'offline'])
  expect(await after(60_000)).toEqual([1, 'offline'])
  setConnected(true)
  expect(await after(0)).toEqual([2, 'offline'])
  expect(await after(3000)).toEqual([3, 'loaded'])
  expect(await after(60_000)).toEqual([3, 'loaded'])
})

test('on other devices the error shows until a load with a connection succeeds', async () => {
  const { setConnected, after } = start(false, [false, 'fails', true])
  expect(await after(3000)).toEqual([1, 'error'])
  setConnected(true)
  expect(await after(1000)).toEqual([2, 'error'])
  setConnected(false)
  setConnected(true)
  expect(await after(0)).toEqual([3, 'loaded'])
})

test('an application that started from its stored copy stays when the service fails, and loads again at the next connection', async () => {
  const { setConnected, after } = start(false, [true, 'fails', true])
  expect(await after(3000)).toEqual([1, 'loaded'])
  setConnected(true)
  expect(await after(0)).toEqual([2, 'loaded'])
  setConnected(false)
  setConnected(true)
  expect(await after(0)).toEqual([3, 'loaded'])
  setConnected(false)
  setConnected(true)
  expect(await after(60_000)).toEqual([3, 'loaded'])
})
