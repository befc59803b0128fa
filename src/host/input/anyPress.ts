import { createListeners } from '../listeners'
import { onKey } from './keys'

const clicks = createListeners(page => page.addEventListener('click', () => clicks.emit(), true))

/** OK, a click or a finger anywhere: for what can be pressed where nothing may have the focus. */
export function onAnyPress(listener: () => void): () => void {
  const stops = [clicks.add(listener), onKey(({ name, phase }) => name === 'select' && phase === 'down' && listener())]
  return () => {
    for (const stop of stops) stop()
  }
}
