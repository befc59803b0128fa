import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type DescriptorLoadStatus, startDescriptorLoading } from './descriptorLoading'

beforeEach(() => {
  vi.useFakeTimers()
  // Each pause has its full length.
  vi.spyOn(Math, 'random').mockReturnValue(1)
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

type Answer = boolean | 'fails'

// Loads answer in the given order. `at` moves the clock on and returns how many loads have started and the state.
function start(waitsForConnection: boolean, answers: Answer[]) {
  let state: DescriptorLoadStatus = 'loading'
  let loads = 0
  const loading = startDescriptorLoading({
    waitsForConnection,
    report: next => {
      state = next
    },
    load: async () => {
      const answer = answers[loads++]
      if (answer === undefined) throw new Error('one load too many')
      if (answer === 'fails') throw new Error('down')
      return { success: answer }
    },
  })
  const after = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    return [loads, state]
  }
  return { ...loading, after }
}

test('with a connection the descriptor is loaded at once, and only once', async () => {
  const { connection, after } = start(true, [true])
  connection(false)
  expect(await after(1000)).toEqual([0, 'loading'])
  connection(true)
  expect(await after(0)).toEqual([1, 'loaded'])
  connection(false)
  connection(true)
  expect(await after(60_000)).toEqual([1, 'loaded'])
})

test.each([true, false])(
  'a service that fails is asked ever more seldom, until it is back (television: %s)',
  async tv => {
    const { connection, after } = start(tv, [...Array<Answer>(5).fill('fails'), true])
    connection(true)
    expect(await after(0)).toEqual([1, 'error'])
    expect(await after(1500)).toEqual([2, 'error'])
    expect(await after(5999)).toEqual([2, 'error'])
    expect(await after(130_000)).toEqual([5, 'error'])
    expect(await after(300_000)).toEqual([6, 'loaded'])
    expect(await after(600_000)).toEqual([6, 'loaded'])
  },
)

test('the viewer may ask a service again that has failed, and again', async () => {
  const { connection, retry, after } = start(true, ['fails', 'fails', true])
  connection(true)
  expect(await after(0)).toEqual([1, 'error'])
  await retry()
  expect(await after(0)).toEqual([2, 'error'])
  await Promise.all([retry(), retry()])
  expect(await after(60_000)).toEqual([3, 'loaded'])
})

test('a television that loses its network before the viewer asks again waits for it', async () => {
  const { connection, retry, after } = start(true, ['fails', false, true])
  connection(true)
  await after(0)
  connection(false)
  await retry()
  expect(await after(0)).toEqual([2, 'offline'])
  connection(true)
  expect(await after(0)).toEqual([3, 'loaded'])
})

test('a television waits for its connection and then goes on trying', async () => {
  const { connection, after } = start(true, [false, 'fails', true])
  connection(false)
  expect(await after(2999)).toEqual([0, 'loading'])
  expect(await after(1)).toEqual([1, 'offline'])
  expect(await after(60_000)).toEqual([1, 'offline'])
  connection(true)
  expect(await after(0)).toEqual([2, 'offline'])
  expect(await after(3000)).toEqual([3, 'loaded'])
  expect(await after(60_000)).toEqual([3, 'loaded'])
})

test('elsewhere the error shows until a load at a connection succeeds', async () => {
  const { connection, after } = start(false, [false, 'fails', true])
  expect(await after(3000)).toEqual([1, 'error'])
  connection(true)
  expect(await after(1000)).toEqual([2, 'error'])
  connection(false)
  connection(true)
  expect(await after(0)).toEqual([3, 'loaded'])
})

test('an application that runs from its copy stays when the service fails, and asks again at the next connection', async () => {
  const { connection, after } = start(false, [true, 'fails', true])
  expect(await after(3000)).toEqual([1, 'loaded'])
  connection(true)
  expect(await after(0)).toEqual([2, 'loaded'])
  connection(false)
  connection(true)
  expect(await after(0)).toEqual([3, 'loaded'])
  connection(false)
  connection(true)
  expect(await after(60_000)).toEqual([3, 'loaded'])
})
