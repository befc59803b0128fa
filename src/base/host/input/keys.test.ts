/*
 * Sends made-up key events to a stubbed page and compares the named phases that `onKey` reports. A
 * single listener, added once, writes into `received` for the whole file, and the state of held
 * keys also outlives a test, so both are reset before each one. Timers and event time stamps
 * follow the same fake clock unless a test shifts the stamps, which separates the time of a key
 * event from the time of its arrival.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { addBackHandler } from './backKey'
import { captureBackspace, type KeyPress, onKey } from './keys'

vi.useFakeTimers()
/**
 * Takes the place of the window without a real DOM. Tests set `activeElement` to move the focus.
 */
const page = Object.assign(new EventTarget(), { document: { activeElement: null as object | null } })
vi.stubGlobal('window', page)
afterAll(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/**
 * An event's time stamp can't be assigned, so its getter is replaced. A test can queue a value for
 * the next read with `mockReturnValueOnce`; after that, the fake clock applies again.
 */
const pressedAt = vi.spyOn(Event.prototype, 'timeStamp', 'get').mockImplementation(() => performance.now())

/**
 * Passes for an editable element by matching this one selector.
 */
const field = { matches: (selector: string) => selector === ':read-write' }
const received: string[] = []
onKey(({ name, phase }: KeyPress) => received.push(`${name} ${phase}`))

beforeEach(() => {
  // Ends a key that the previous test left held. That may report an "up", so `received` is emptied
  // last.
  page.dispatchEvent(new Event('blur'))
  page.document.activeElement = null
  received.length = 0
})

function send(type: 'keydown' | 'keyup', key: string, more: object = {}) {
  // Only a cancelable event can report `defaultPrevented`, which a later test reads from the
  // returned event.
  const event = new Event(type, { cancelable: true })
  page.dispatchEvent(Object.assign(event, { key, code: key, keyCode: 0, getModifierState: () => false, ...more }))
  return event
}

test('a key that is held is one press, with one long press', () => {
  send('keydown', 'ArrowDown')
  vi.advanceTimersByTime(499)
  send('keydown', 'ArrowDown', { repeat: true })
  // This reaches 500 ms, when the long press is reported without waiting for another key event.
  // The 5000 ms that follow bring no second one.
  vi.advanceTimersByTime(1)
  send('keydown', 'ArrowDown', { repeat: true })
  vi.advanceTimersByTime(5000)
  send('keyup', 'ArrowDown')
  expect(received).toEqual(['down down', 'down repeat', 'down longPress', 'down repeat', 'down up'])
})

test.each([
  ['right', 0],
  ['a minute late', -60_000],
  ['from 1970', 1.8e12],
])('repeats that arrive late are skipped, also where the clock of the key events is %s', (_, error) => {
  const press = (delay: number, more?: object) => {
    // Simulates an event that was created `delay` ms ago, by a clock that is off by `error`. With
    // the clock a minute late, a delay of 100 ms looks like 60,100 ms, yet has to count as
    // punctual.
    pressedAt.mockReturnValueOnce(performance.now() + error - delay)
    send('keydown', 'ArrowDown', more)
  }
  for (let key = 0; key < 50; key++) press(0)
  received.length = 0
  // The last of the fifty presses was never released, so this one ends it first: hence the leading
  // "down up" in the result.
  press(0)
  // The repeat that is 100 ms late is reported, the one that is 300 ms late is skipped.
  for (const delay of [100, 300]) press(delay, { repeat: true })
  send('keyup', 'ArrowDown')
  expect(received).toEqual(['down up', 'down down', 'down repeat', 'down up'])
})

test.each([
  ['by five seconds while keys are pressed', 5000, 100],
  ['by five seconds while nobody is there', 5000, 60_000],
  ['to 0, as by a counter that overflows after seven weeks', 2 ** 32, 100],
])('a held arrow moves on although the clock of the key events was set back %s', (_, jump, pause) => {
  let ahead = 1e12
  const press = (type: 'keydown' | 'keyup', more?: object) => {
    pressedAt.mockReturnValueOnce(performance.now() + ahead)
    send(type, 'ArrowDown', more)
    vi.advanceTimersByTime(100)
  }
  // Ten seconds of ordinary use before the clock changes: 50 presses of two events, 100 ms apart.
  for (let key = 0; key < 50; key++) for (const type of ['keydown', 'keyup'] as const) press(type)
  vi.advanceTimersByTime(pause)
  // From here on the stamps are lower than before by `jump`, so punctual events look late compared
  // with the earlier ones. None of the five repeats may be dropped for that.
  ahead -= jump
  received.length = 0
  press('keydown')
  for (let repeat = 0; repeat < 5; repeat++) press('keydown', { repeat: true })
  expect(received.filter(phase => phase === 'down repeat')).toHaveLength(5)
})

test("a held key is one press, also on a television that doesn't mark repeats", () => {
  send('keydown', 'Enter')
  vi.advanceTimersByTime(450)
  // Sends 21 keydowns without the `repeat` flag, from 450 to 1450 ms. They must neither end the
  // press nor start another.
  for (let ms = 450; ms < 1500; ms += 50) {
    send('keydown', 'Enter')
    vi.advanceTimersByTime(50)
  }
  send('keyup', 'Enter')
  expect(received.filter(phase => phase !== 'select repeat')).toEqual(['select down', 'select longPress', 'select up'])
})

test('key events without a time stamp never count as late', () => {
  pressedAt.mockReturnValue(0)
  send('keydown', 'ArrowDown')
  vi.advanceTimersByTime(400)
  send('keydown', 'ArrowDown', { repeat: true })
  send('keyup', 'ArrowDown')
  // The spy is shared by the file, so the fake clock is restored, and before the expectation,
  // which could end the test early.
  pressedAt.mockImplementation(() => performance.now())
  expect(received).toEqual(['down down', 'down repeat', 'down up'])
})

test('a long press is recognised although the page was too busy to notice it in time', () => {
  const now = performance.now()
  for (const [length, phases] of [
    [499, ['select down', 'select up']],
    [500, ['select down', 'select longPress', 'select up']],
  ] as const) {
    received.length = 0
    pressedAt.mockReturnValueOnce(now)
    send('keydown', 'Enter')
    // No timer advances between the two events, so only their stamps tell how long the key was
    // held. At 500 ms the long press is still reported, just before the release.
    pressedAt.mockReturnValueOnce(now + length)
    send('keyup', 'Enter')
    expect(received).toEqual(phases)
  }
})

test('every press ends exactly once, also when the end is lost to another window or to the browser', () => {
  send('keydown', 'Enter')
  page.dispatchEvent(new Event('blur'))
  // The blur has already ended this press, so neither the rest of the hold nor the late release is
  // reported.
  send('keydown', 'Enter', { repeat: true })
  send('keyup', 'Enter')
  expect(received).toEqual(['select down', 'select up'])

  received.length = 0
  send('keydown', 'MediaPlay')
  // No release arrived for the first press, so the second one ends it before it starts its own.
  send('keydown', 'MediaPlay')
  vi.advanceTimersByTime(500)
  expect(received).toEqual(['play down', 'play up', 'play down', 'play longPress'])
})

test.each([
  ['a', {}, 'a'],
  [' ', {}, ' '],
  ['Unidentified', { code: '', keyCode: 10009 }, 'back'],
  ['Unidentified', { code: '', keyCode: 461 }, 'back'],
  ['Unidentified', { code: '', keyCode: 403 }, 'red'],
  ['MediaTrackNext', { code: '', keyCode: 417 }, 'fastForward'],
  ['Numpad2', { code: '', keyCode: 50 }, '2'],
  ['%', { keyCode: 53 }, '%'],
  ['Dead', { keyCode: 54 }, undefined],
  ['@', { ctrlKey: true, altKey: true, getModifierState: () => true }, '@'],
  ['r', { ctrlKey: true }, undefined],
  ['ArrowLeft', { altKey: true }, undefined],
  ['Enter', { isComposing: true }, undefined],
  ['Shift', {}, undefined],
  ['F5', {}, undefined],
])('the key %j with %o is named %s', (key, more, name) => {
  // `more` overrides the defaults of `send`. The rows cover keys known only by their code, typed
  // characters that win over the code, and combinations that are left to the browser. "@" is still
  // reported with Ctrl and Alt, because `getModifierState` returns true there.
  send('keydown', key, more)
  expect(received).toEqual(name === undefined ? [] : [`${name} down`])
})

test.each([
  ['titanos', 8, 'back'],
  ['vidaa', 8, 'back'],
  ['tizen', 10233, 'fastForward'],
])('on %s the key code %d is %s, also while text is entered', (PLATFORM, keyCode, name) => {
  // The platform has to be set before the key is sent, and is cleared before the expectation so
  // that a failure can't affect later tests.
  Object.assign(page, { PLATFORM })
  const release = captureBackspace()
  send('keydown', 'Unidentified', { code: '', keyCode })
  release()
  Object.assign(page, { PLATFORM: undefined })
  expect(received).toEqual([`${name} down`])
})

test('Backspace leads back unless text is being entered', () => {
  const press = () => {
    received.length = 0
    send('keydown', 'Backspace')
    send('keyup', 'Backspace')
    return received[0]
  }
  expect(press()).toBe('back down')
  const releaseFirst = captureBackspace()
  const releaseSecond = captureBackspace()
  releaseFirst()
  // Releasing twice must not undo the second capture, which keeps Backspace a text key until its
  // own release.
  releaseFirst()
  expect(press()).toBe('backspace down')
  releaseSecond()
  expect(press()).toBe('back down')
  page.document.activeElement = field
  expect(press()).toBe('backspace down')
})

test("the browser's own scrolling and clicking by keys is prevented, but a text field keeps its keys", () => {
  const prevented = (key: string) => send('keydown', key).defaultPrevented
  expect(['ArrowDown', 'Enter', 'Escape', 'Backspace', 'PageDown', 'ContextMenu'].map(prevented)).not.toContain(false)
  expect(['a', 'F5'].map(prevented)).toEqual([false, false])
  page.document.activeElement = field
  // In a text field, Escape is the only one of these keys whose default is prevented; the others
  // move the caret or edit the text.
  expect(['ArrowLeft', 'Enter', 'Escape', 'Backspace'].map(prevented)).toEqual([false, false, true, false])

  // Takes the focus out of the field while the press is being handled. The key then no longer
  // belongs to a text field, so its default has to be prevented.
  const stop = onKey(() => {
    page.document.activeElement = null
  })
  expect(prevented('ArrowDown')).toBe(true)
  stop()
})

test('a held back key goes back once', () => {
  const handler = vi.fn(() => true)
  const { remove } = addBackHandler(handler)
  send('keydown', 'Escape')
  vi.advanceTimersByTime(600)
  send('keydown', 'Escape', { repeat: true })
  send('keyup', 'Escape')
  remove()
  // The handler has been removed by now, so the count stays at one; the repeat after 600 ms didn't
  // raise it either.
  send('keydown', 'Escape')
  expect(handler).toHaveBeenCalledTimes(1)
})
