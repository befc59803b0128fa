// Pictures come one by one, and each that shows has the page painted anew: those that come close together show together.

/** It has arrived, and shows. */
export const LOADED_ATTRIBUTE = 'data-loaded'
/** It has been decoded by now: what stood in for it can go. */
const SETTLED = 'data-settled'

const TOGETHER_MS = 50
const DECODED_MS = 300

let arrived: HTMLImageElement[] = []
let shown: HTMLImageElement[] = []
let beat: ReturnType<typeof setTimeout> | undefined

export function revealImage(image: HTMLImageElement): void {
  image.setAttribute(LOADED_ATTRIBUTE, '')
  image.setAttribute(SETTLED, '')
}

export function revealImageBatched(image: HTMLImageElement): void {
  arrived.push(image)
  if (arrived.length > 1) return
  clearTimeout(beat)
  beat = setTimeout(showArrived, TOGETHER_MS)
}

function showArrived(): void {
  for (const image of shown) image.setAttribute(SETTLED, '')
  for (const image of arrived) image.setAttribute(LOADED_ATTRIBUTE, '')
  shown = arrived
  arrived = []
  if (shown.length > 0) beat = setTimeout(showArrived, DECODED_MS)
}
