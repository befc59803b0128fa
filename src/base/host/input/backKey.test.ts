/*
 * Checks in which order handlers get a press on back, when a press counts as expected, and how
 * double reports of one press are merged. The handlers live in a set shared by the whole module,
 * so each test removes its own at the end; one left behind would show up in the next test.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { addBackHandler, type BackLevel, dispatchBackPress, pressBack, willHandleBack } from './backKey'

const called: string[] = []
/**
 * The default result is false, so a press runs on to the later handlers and `called` shows the
 * full order.
 */
const add = (name: string, level?: BackLevel, result = false) =>
  addBackHandler(() => {
    called.push(name)
    return result
  }, level)

function press() {
  called.length = 0
  const isHandled = pressBack()
  return [...called, isHandled]
}

test('handlers are called from what is in front to the shell, within a level the newest first', () => {
  expect(press()).toEqual([false])
  const shell = add('shell', 'shell', true)
  const dialog = add('dialog')
  const oldScreen = add('old screen', 'screen')
  const screen = add('screen', 'screen')
  const keyboard = add('keyboard')
  expect(press()).toEqual(['keyboard', 'dialog', 'screen', 'old screen', 'shell', true])

  // A replaced handler keeps its rank.
  dialog.replace(() => {
    called.push('new dialog')
    return false
  })
  expect(press()).toEqual(['keyboard', 'new dialog', 'screen', 'old screen', 'shell', true])

  // During a press, a removed handler isn't called any more, and a new one isn't called yet.
  let opened: ReturnType<typeof add> | undefined
  // The press works through a list made at its start but skips entries removed since then. `??=`
  // adds the new handler on the first press only, though this one runs twice.
  keyboard.replace(() => {
    dialog.remove()
    opened ??= add('opened')
    return false
  })
  expect(press()).toEqual(['screen', 'old screen', 'shell', true])
  expect(press()).toEqual(['opened', 'screen', 'old screen', 'shell', true])

  for (const each of [shell, oldScreen, screen, keyboard, opened]) each?.remove()
  expect(press()).toEqual([false])
})

test('a page can say that it handles the next press, as every dialog does', () => {
  const page = add('page', 'screen')
  expect(willHandleBack()).toBe(false)
  page.replace(() => true, true)
  expect(willHandleBack()).toBe(true)
  // Without a second argument, `replace` keeps the earlier expectation, here true, whatever the
  // new handler returns.
  page.replace(() => false)
  expect(willHandleBack()).toBe(true)
  page.replace(() => false, false)
  expect(willHandleBack()).toBe(false)
  page.remove()
  const dialog = add('dialog')
  expect(willHandleBack()).toBe(true)
  dialog.remove()
})

test('a press that arrives both as a key and as a step in the history counts once, two presses count twice', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const page = add('page', 'screen', true)
  const closedAfter = (ms: number) => {
    // Puts the previous call's press far outside the 200 ms limit. A step in the history 50 ms
    // after the key is then dropped as its echo, while one after 300 ms counts as a second press.
    vi.advanceTimersByTime(10_000)
    called.length = 0
    dispatchBackPress('key')
    vi.advanceTimersByTime(ms)
    dispatchBackPress('history')
    return called.length
  }
  expect([closedAfter(50), closedAfter(300)]).toEqual([1, 2])
  page.remove()
})
