// Shows loaded images, either at once or together with others, which saves repaints.

/** Set when an image has loaded. The style sheet hides it until then. */
export const LOADED_ATTRIBUTE = 'data-loaded'
/** With this attribute, the style sheet hides the image's placeholder. */
const SETTLED_ATTRIBUTE = 'data-settled'

const BATCH_MS = 50
const DECODING_MS = 300

let loadedImages: HTMLImageElement[] = []
let shownImages: HTMLImageElement[] = []
let timer: ReturnType<typeof setTimeout> | undefined

export function revealImage(image: HTMLImageElement): void {
  image.setAttribute(LOADED_ATTRIBUTE, '')
  image.setAttribute(SETTLED_ATTRIBUTE, '')
}

export function revealImageBatched(image: HTMLImageElement): void {
  loadedImages.push(image)
  if (loadedImages.length > 1) return
  clearTimeout(timer)
  timer = setTimeout(showBatch, BATCH_MS)
}

function showBatch(): void {
  for (const image of shownImages) image.setAttribute(SETTLED_ATTRIBUTE, '')
  for (const image of loadedImages) image.setAttribute(LOADED_ATTRIBUTE, '')
  shownImages = loadedImages
  loadedImages = []
  if (shownImages.length > 0) timer = setTimeout(showBatch, DECODING_MS)
}
