import { createListeners } from '../listeners'
import { onKey } from './keys'

const clicks = createListeners(page => page.addEventListener('click', () => clicks.emit(), true))

/** Calls the listener for OK or a click anywhere, for pages on which nothing may have the focus. */
export function onAnyPress(listener: () => void): () => void {
  const unsubscribers = [
    clicks.add(listener),
    onKey(({ name, phase }) => name === 'select' && phase === 'down' && listener()),
  ]
  return () => {
    for (const unsubscribe of unsubscribers) unsubscribe()
  }
}
