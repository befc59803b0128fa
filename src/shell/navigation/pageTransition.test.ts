import { expect, test } from 'vitest'
import { transitionOf } from './pageTransition'

const DEVICES = [
  { isTV: true, isHandheld: false },
  { isTV: false, isHandheld: true },
  { isTV: false, isHandheld: false },
]

test.each([
  ['Home', 'Movie', false, ['none', 'slide', 'none']],
  ['Movie', 'Home', true, ['none', 'return', 'none']],
  ['Profiles', 'Navigator', false, ['fade', 'slide', 'none']],
  ['Navigator', 'Movie_Player', false, ['fade', 'fade', 'fade']],
  ['Movie_Player', 'Navigator', true, ['fade', 'fade', 'fade']],
])(
  'from %s to %s (back: %s), a television, a phone and a browser have the transitions %o',
  (from, to, isReturn, transitions) => {
    expect(DEVICES.map(device => transitionOf({ from, to, isReturn }, device))).toEqual(transitions)
  },
)
