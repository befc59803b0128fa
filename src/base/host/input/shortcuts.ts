// Reports keys that are pressed together with Ctrl, Alt or Meta.
import { createListeners } from '../listeners'

const listeners = createListeners<[KeyboardEvent]>(page =>
  page.addEventListener('keydown', event => {
    if ((event.ctrlKey || event.altKey || event.metaKey) && !event.repeat) listeners.emit(event)
  }),
)

export const onShortcut = listeners.add
