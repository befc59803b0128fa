import { createListeners } from '../listeners'

const signs = createListeners(page => {
  let place = ''
  page.addEventListener('pointermove', ({ screenX, screenY }) => {
    const before = place
    place = `${screenX} ${screenY}`
    // Browsers also tell of one that rests, while the page moves under it.
    if (place !== before) signs.emit()
  })
  for (const name of ['pointerdown', 'wheel']) page.addEventListener(name, () => signs.emit())
})

/** Somebody moves or presses a mouse, a remote that points, or a finger. */
export const onPointerActivity = signs.add
