import { expect, test } from 'vitest'
import { fitToArea, fitToBox } from './fittedSize'

const banner = { width: 400, height: 100 }

test.each([
  [{}, [200, 50]],
  [{ maxWidth: 100 }, [100, 25]],
  [{ maxHeight: 20 }, [80, 20]],
  [{ maxWidth: 100, maxHeight: 10 }, [40, 10]],
])('a banner that covers 10000 square units within %o has the size %o', (bounds, [width, height]) => {
  expect(fitToArea(banner, 10_000, bounds)).toEqual({ width, height })
})

test.each([
  [300, 300, [300, 75]],
  [400, 50, [200, 50]],
  [0, 50, [200, 50]],
  [101, 0, [101, 25]],
  [0, 0, [0, 0]],
])('a banner in a box of %i by %i has the size %o', (boxWidth, boxHeight, [width, height]) => {
  expect(fitToBox(banner, boxWidth, boxHeight)).toEqual({ width, height })
})
