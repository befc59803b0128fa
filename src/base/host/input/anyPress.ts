import { createListeners } from '../listeners'
import { onKey } from './keys'

const clicks = createListeners(page => page.addEventListener('click', () => clicks.emit(), true))

/** Calls the listener when OK is pressed or something is clicked, whatever has the focus. */
export function onAnyPress(listener: () => void): () => void {
  const unsubscribers = [
    clicks.add(listener),
    onKey(({ name, phase }) => name === 'select' && phase === 'down' && listener()),
  ]
  return () => {
    for (const unsubscribe of unsubscribers) unsubscribe()
  }
}
