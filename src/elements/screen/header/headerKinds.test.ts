import { expect, test } from 'vitest'
import { headerKindOf } from './headerKinds'

test.each([
  [{ ads: {}, menus: {} }, {}, 'ads'],
  [{ ads: {}, menus: {} }, { isReview: true }, 'menus'],
  [{ searchbars: {} }, { isReview: true }, undefined],
  [{ logotime: {} }, { isSplit: true }, undefined],
  [{ logowide: {} }, { isSplit: true, isReview: true }, 'logowide'],
  [{ torlix: {} }, {}, undefined],
])('for the header entry %o and the viewer %o, the kind is %s', (entry, viewer, kind) => {
  expect(headerKindOf(entry, { isReview: false, isSplit: false, ...viewer })).toBe(kind)
})
