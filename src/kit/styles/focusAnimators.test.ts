import { expect, test } from 'vitest'
import { s } from '../../base/app/layout/sizes'
import { appStore } from '../../base/app/stores/appStore'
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
])('%o shows its focus by %o', (options, animators) => {
  expect(buildAnimator({ options })).toMatchObject(animators)
  expect(buildAnimator({ options })).toBe(buildAnimator({ options }))
})

const dark = '#141414'
const orange = '#f2a65e'

test.each([
  ['background', '#ffffff', '#3b4a70', orange, '#ffffff'],
  ['background_with_border', '#ffffff', '#f6f1e7', undefined, dark],
  // A designer's colour is kept although the guidelines ask for more contrast.
  ['background', '#ffffff', '#999999', undefined, '#ffffff'],
  // A background that shows little of its colour doesn't count.
  ['background', '#ffffff', 'rgba(255, 255, 255, 0.1)', '#3b4a70', '#ffffff'],
  ['border', orange, '#ffffff', '#3b4a70', orange],
  ['border', orange, undefined, '#ffffff', dark],
  ['scale', orange, undefined, 'transparent', `var(--on-light-page, ${orange})`],
  ['scale_with_border', dark, undefined, undefined, `var(--on-dark-page, ${dark})`],
  ['sparkle', '#808080', undefined, undefined, '#808080'],
])(
  'with "%s" and %s on a focus of %s and an element of %s, the focused texts are %s',
  (type, textColor, backgroundColor, background, expected) => {
    for (const forbidScaleAnimation of [false, true]) {
      const options = { type, focus: { textColor, backgroundColor } }
      expect(buildAnimator({ options, background, forbidScaleAnimation })?.at(-1)).toMatchObject({
        type: 'text',
        textColor: expected,
      })
    }
  },
)

test("a colour that is only legible on black isn't used on a lighter page", () => {
  appStore.setState({ application: { theme: { app: { background_color1: '#3b4a70' } } } as never })
  expect(buildAnimator({ options: { type: 'scale', focus: { textColor: '#666666' } } })?.at(-1)).toMatchObject({
    textColor: 'var(--on-dark-page, #666666)',
  })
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
