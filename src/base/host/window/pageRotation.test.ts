import { afterEach, expect, test, vi } from 'vitest'
import { measureDragFrom, pointerOffsetOnBar, rectOnPage } from './pageRotation'

afterEach(() => vi.unstubAllGlobals())

// A bar 200 wide and 20 high, 100 from the page's left and 50 from its top. On the rotated page, the page's left edge
// is the lower edge of a window that is 400 high.
test.each([
  ['upright', 'none', { left: 100, right: 300, top: 50, bottom: 70, width: 200, height: 20 }, [150, 60], [190, 65]],
  [
    'rotated',
    'matrix(0, -1, 1, 0, 0, 0)',
    { left: 50, right: 70, top: 100, bottom: 300, width: 20, height: 200 },
    [60, 250],
    [65, 210],
  ],
])(
  'the coordinates of a finger and of an element fit what the viewer sees on a page that is %s',
  (_, transform, box, from, to) => {
    vi.stubGlobal('document', { getElementById: () => ({}) })
    vi.stubGlobal('getComputedStyle', () => ({ transform }))
    const finger = ([clientX = 0, clientY = 0]: number[]) => ({ clientX, clientY })
    expect(measureDragFrom(finger(from))(finger(to))).toEqual({ x: 40, y: 5 })
    const currentTarget = { getBoundingClientRect: () => box } as Element
    expect(pointerOffsetOnBar({ ...finger(from), currentTarget })).toEqual({ x: 50, width: 200 })
    expect(rectOnPage(box as DOMRect)).toMatchObject({ top: 50, bottom: 70, width: 200 })
  },
)
