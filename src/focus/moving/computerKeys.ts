// What the keyboard of a computer does beyond the keys of a remote control. Tab leads from one control to the next in
// the order of the page; a list counts as one, the arrows lead through it. Letters go into the field that has the focus.
import { isTV } from '../../app/device/platform'
import { answer, focusTarget, getCurrentTarget } from '../focus'
import { runWaiting } from '../frame'
import { containersAround, layerOf, type Node } from '../nodes'
import { enter, unitsIn } from './entering'
import { showFocus } from './touch'

/** Starts to answer these keys, off televisions. */
export function startComputerKeys(): void {
  if (!isTV()) document.addEventListener('keydown', onKeyDown, true)
}

function onKeyDown(event: KeyboardEvent): void {
  if (event.ctrlKey || event.altKey || event.metaKey) return
  if (event.key === 'Tab') moveOn(event)
  else if (event.key.length === 1 && !document.activeElement?.matches(':read-write')) {
    enterField(getCurrentTarget()?.element)
  }
}

const enterField = (element: HTMLElement | undefined) =>
  element?.querySelector<HTMLElement>(':read-write')?.focus({ preventScroll: true })

function moveOn(event: KeyboardEvent): void {
  runWaiting()
  const from = getCurrentTarget()?.element
  const layer = from && layerOf(containersAround(from))
  const units = unitsIn(layer?.layer ? layer.element : document.body).filter(isShown)
  const at = units.findIndex(({ element }) => from && element.contains(from))
  const next = units[at + (event.shiftKey ? -1 : 1)]
  // Beyond the last control the browser goes on with what is its own.
  if (!next) return
  event.preventDefault()
  showFocus()
  answer(() => {
    const target = enter(next, 'now')
    if (!target) return
    focusTarget(target)
    enterField(target.element)
  })
}

const isShown = ({ element }: Node) => element.offsetWidth > 0 && getComputedStyle(element).visibility !== 'hidden'
