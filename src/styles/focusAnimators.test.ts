import { expect, test } from 'vitest'
import { s } from '../app/layout/sizes'
import { appStore } from '../app/stores/appStore'
import { type AnimatorOptions, buildAnimator } from './focusAnimators'

const focus = { duration: 150, borderColor: 'red', borderWidth: 2, backgroundColor: 'blue' }

test.each([
  ['scale', { isFirstRow: true, isLastRow: true }, { scaleToBottom: true, scaleToTop: false }],
  ['scale_with_border', { isLastRow: true }, { scaleToBottom: false, scaleToTop: true }],
])('an element that grows by "%s" at the edge %o grows inwards', (type, edges, anchors) => {
  expect(buildAnimator({ options: { type, focus }, ...edges })?.[0]).toMatchObject({ scale: 1.08, ...anchors })
})

const red = { type: 'border', borderColor: 'red', borderWidth: 2 }

test.each<[AnimatorOptions, object[]]>([
  [{ type: 'scale_with_border', focus }, [{ type: 'scale' }, red]],
  [{ type: 'scale', focus: { scale: 1 } }, [{ type: 'scale', scale: 1 }]],
  [{ type: 'scale', focus: { scale: 1.2 } }, [{ type: 'scale', scale: 1.08 }]],
  [{ type: 'scale', focus, maxScale: 1.04 }, [{ type: 'scale', scale: 1.04 }]],
  [{ type: 'border', focus: { borderWidth: 0 } }, [{ type: 'border', borderWidth: 1 }]],
  [{ type: 'border', borderColor: 'green', focus }, [{ borderColor: 'green', borderWidth: 2 }]],
  [{ type: 'scale_with_border', focus: { borderWidth: 0 } }, [{ type: 'scale' }, { borderWidth: 0 }]],
  [{ type: 'background_with_border', focus }, [{ type: 'background', backgroundColor: 'blue' }, red]],
  [
    { type: 'background', focus: { backgroundColor: 'blue', textColor: 'white' } },
    [{ type: 'background' }, { type: 'text', textColor: 'white' }],
  ],
  [{ type: 'border', focus: { ...focus, textColor: 'white' } }, [red]],
])('%o shows its focus by %o', (options, animators) => {
  expect(buildAnimator({ options })).toMatchObject(animators)
  expect(buildAnimator({ options })).toBe(buildAnimator({ options }))
})

test('on a slow device nothing grows', () => {
  appStore.setState({ application: { theme: { colors: [{ color: 'gold' }] } } })
  const slow = (type: string, state: object = focus) =>
    buildAnimator({ options: { type, focus: state }, forbidScaleAnimation: true })
  const gold = { type: 'border', borderColor: 'gold', borderWidth: s(2) }
  expect(slow('scale')).toMatchObject([gold])
  expect(slow('scale_with_border', { ...focus, borderWidth: 9 })).toMatchObject([{ ...red, borderWidth: 9 }])
  expect(slow('scale_with_border', { ...focus, borderWidth: 0 })).toMatchObject([{ ...red, borderWidth: s(2) }])
  expect(slow('scale_with_border', { borderColor: 'transparent' })).toMatchObject([gold])
  expect(slow('background')).toMatchObject([{ type: 'background' }])
})
