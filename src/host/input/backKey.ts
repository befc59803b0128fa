// Who answers the back key: what is in front (dialogs, keyboards, players), then the top screen, then the shell.

import { createListeners } from '../listeners'
import { testSwitch } from '../testSwitch'
import { onKey } from './keys'

export type BackLevel = 'front' | 'screen' | 'shell'

/** True: dealt with, nobody else is asked. */
type BackHandler = () => boolean

const LEVELS: BackLevel[] = ['front', 'screen', 'shell']

/** `closes`: the handler is sure to deal with the next press. */
const entries = new Set<{ handler: BackHandler; level: BackLevel; closes: boolean }>()
let listening = false

const changes = createListeners()
export const onHandlersChange = changes.add

/** Whether a dialog or the like is open. */
export const hasHandlerInFront = (): boolean => [...entries].some(({ level }) => level === 'front')

/** Whether the next press is sure to close something, be it a dialog or a step of the page itself. */
export const canCloseOnBack = (): boolean => [...entries].some(({ closes }) => closes)

/** Within a level the newest handler is asked first; a renewed one keeps its place. */
export function addBackHandler(handler: BackHandler, level: BackLevel = 'front') {
  if (!listening) {
    listening = true
    onKey(({ name, phase }) => {
      if (name === 'back' && phase === 'down') dispatchBackPress('key')
    })
  }
  const entry = { handler, level, closes: level === 'front' }
  entries.add(entry)
  changes.emit()
  return {
    renew(next: BackHandler, closes = entry.closes): void {
      entry.handler = next
      if (entry.closes === closes) return
      entry.closes = closes
      changes.emit()
    },
    remove(): void {
      entries.delete(entry)
      changes.emit()
    },
  }
}

/** Asks the handlers, as the back key does; also for back buttons on the screen. Whether one dealt with it. */
export function pressBack(): boolean {
  const newestFirst = [...entries].reverse()
  return LEVELS.flatMap(level => newestFirst.filter(entry => entry.level === level)).some(
    entry => entries.has(entry) && entry.handler(),
  )
}

/** Some televisions send a press both as a key and as a step back in the history. */
const ECHO_MS = 200
let last: { way: 'key' | 'history'; at: number } | undefined

export function dispatchBackPress(way: 'key' | 'history'): void {
  const at = performance.now()
  const isEcho = last !== undefined && last.way !== way && at - last.at < ECHO_MS
  last = isEcho ? undefined : { way, at }
  if (!isEcho) pressBack()
}

testSwitch('backKey', { press: pressBack })
