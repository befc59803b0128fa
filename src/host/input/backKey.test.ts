/*
 * Calls the back key's functions directly. Handlers made by `add` write their names into the
 * shared `asked` list, which is emptied before each press or pair of presses, so its order shows
 * who was asked. The registered handlers outlive a test, so each test removes its own before it
 * ends.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { addBackHandler, type BackLevel, canCloseOnBack, dispatchBackPress, pressBack } from './backKey'

const asked: string[] = []
const add = (name: string, level?: BackLevel, answer = false) =>
  addBackHandler(() => {
    asked.push(name)
    return answer
  }, level)

function press() {
  asked.length = 0
  const dealtWith = pressBack()
  return [...asked, dealtWith]
}

test('the newest handler of what is in front answers first', () => {
  expect(press()).toEqual([false])
  const shell = add('shell', 'shell', true)
  const dialog = add('dialog')
  const oldScreen = add('old screen', 'screen')
  const screen = add('screen', 'screen')
  const keyboard = add('keyboard')
  expect(press()).toEqual(['keyboard', 'dialog', 'screen', 'old screen', 'shell', true])

  // A renewed handler keeps its place.
  dialog.renew(() => {
    asked.push('new dialog')
    return false
  })
  expect(press()).toEqual(['keyboard', 'new dialog', 'screen', 'old screen', 'shell', true])

  // One that closes what another stands in, or opens something new, changes only the next press.
  let opened: ReturnType<typeof add> | undefined
  // The order of asking is fixed when the press begins: `dialog`, removed here, is skipped because
  // it is no longer registered, and `opened` joins too late for this press. `??=` keeps the second
  // press from adding another.
  keyboard.renew(() => {
    dialog.remove()
    opened ??= add('opened')
    return false
  })
  expect(press()).toEqual(['screen', 'old screen', 'shell', true])
  expect(press()).toEqual(['opened', 'screen', 'old screen', 'shell', true])

  for (const each of [shell, oldScreen, screen, keyboard, opened]) each?.remove()
  expect(press()).toEqual([false])
})

test('a page that says so has a step back, as every dialog has', () => {
  const page = add('page', 'screen')
  expect(canCloseOnBack()).toBe(false)
  page.renew(() => true, true)
  expect(canCloseOnBack()).toBe(true)
  // Without the second argument the page keeps the `true` it was given before.
  page.renew(() => false)
  expect(canCloseOnBack()).toBe(true)
  page.renew(() => false, false)
  expect(canCloseOnBack()).toBe(false)
  page.remove()
  const dialog = add('dialog')
  expect(canCloseOnBack()).toBe(true)
  dialog.remove()
})

test('a press that arrives both as a key and as a step in the history counts once, two presses count twice', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const page = add('page', 'screen', true)
  const closedAfter = (ms: number) => {
    vi.advanceTimersByTime(10_000)
    asked.length = 0
    dispatchBackPress('key')
    vi.advanceTimersByTime(ms)
    dispatchBackPress('history')
    return asked.length
  }
  // After 50 ms the step in the history falls within the 200 ms of an echo and is dropped; after
  // 300 ms it counts as a press of its own, so the handler is asked twice.
  expect([closedAfter(50), closedAfter(300)]).toEqual([1, 2])
  page.remove()
})
