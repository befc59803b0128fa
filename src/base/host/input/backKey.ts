// Passes a press on the back key to its handlers: first to those in front (dialogs, keyboards, panels), then to the
// page in front, then to the shell.

import { createListeners } from '../listeners'
import { testSwitch } from '../testSwitch'
import { onKey } from './keys'

export type BackLevel = 'front' | 'screen' | 'shell'

/** Returns true to keep the press from later handlers. */
type BackHandler = () => boolean

const LEVELS: BackLevel[] = ['front', 'screen', 'shell']

/** `closes`: the handler is expected to handle the next press. */
const entries = new Set<{ handler: BackHandler; level: BackLevel; closes: boolean }>()
let listening = false

const changes = createListeners()
export const onHandlersChange = changes.add

export const hasHandlerInFront = (): boolean => [...entries].some(({ level }) => level === 'front')

/** Whether a handler is expected to handle the next press. */
export const willHandleBack = (): boolean => [...entries].some(({ closes }) => closes)

/** Within a level, the handler that was added last is called first; `replace` doesn't change this sequence. */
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
    replace(next: BackHandler, closes = entry.closes): void {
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

/** Returns whether a handler has handled the press. */
export function pressBack(): boolean {
  const newestFirst = [...entries].reverse()
  return LEVELS.flatMap(level => newestFirst.filter(entry => entry.level === level)).some(
    entry => entries.has(entry) && entry.handler(),
  )
}

/**
 * Some televisions send one press as a key and as a step back in the history: the second is ignored if it follows
 * within this time.
 */
const ECHO_MS = 200
let lastPress: { source: 'key' | 'history'; at: number } | undefined

export function dispatchBackPress(source: 'key' | 'history'): void {
  const at = performance.now()
  const isEcho = lastPress !== undefined && lastPress.source !== source && at - lastPress.at < ECHO_MS
  lastPress = isEcho ? undefined : { source, at }
  if (!isEcho) pressBack()
}

testSwitch('backKey', { press: pressBack })
