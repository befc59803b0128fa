/*
 * Takes the screenshot in the test process, then hands it as base64 to the page, where a canvas
 * decodes it into RGBA bytes.
 */
import type { Locator } from '@playwright/test'

/** The brightest pixel of the element's picture, from 0 (black) to 255 (white), including what covers the element. */
export async function brightestPixel(element: Locator): Promise<number> {
  const png = (await element.screenshot()).toString('base64')
  return element.page().evaluate(async png => {
    const image = Object.assign(new Image(), { src: `data:image/png;base64,${png}` })
    await image.decode()
    const canvas = Object.assign(document.createElement('canvas'), { width: image.width, height: image.height })
    const context = canvas.getContext('2d')!
    context.drawImage(image, 0, 0)
    const { data } = context.getImageData(0, 0, image.width, image.height)
    let brightest = 0
    for (let at = 0; at < data.length; at += 4) {
      // A pixel counts by its weakest colour channel, so pure red (255, 0, 0) gives 0; alpha is
      // skipped.
      brightest = Math.max(brightest, Math.min(data[at]!, data[at + 1]!, data[at + 2]!))
    }
    return brightest
  }, png)
}
