import { createListeners } from '../listeners'

const activity = createListeners(page => {
  let position = ''
  page.addEventListener('pointermove', ({ screenX, screenY }) => {
    const before = position
    position = `${screenX} ${screenY}`
    // Ignores a resting pointer, for which browsers may send this event when the page moves under it.
    if (position !== before) activity.emit()
  })
  for (const name of ['pointerdown', 'wheel']) page.addEventListener(name, () => activity.emit())
})

/** Calls the listener when the viewer uses a mouse, a remote control with a pointer, or touch. */
export const onPointerActivity = activity.add
