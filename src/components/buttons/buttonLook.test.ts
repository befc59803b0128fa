/*
 * Checks which configured buttons give an action its main and its secondary look, with and without
 * a key that names one of them.
 */
import { expect, test } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import { actionLook } from './buttonLook'

const button = (_id: string, background_color: string) => ({ _id, background_color, text_color: '#ffffff' })

test.each([
  ['both components', undefined, ['#111111', '#222222']],
  ['the one that it names', 'button_5th', ['#555555', '#555555']],
  ['both, if the one that it names is missing', 'button_4th', ['#111111', '#222222']],
] as const)('a button takes its look from %s', (_, key, expected) => {
  appStore.setState({
    application: {
      components: { buttons: [button('one', '#111111'), button('two', '#222222'), button('five', '#555555')] },
      theme: { progresses: { progress: '#111111' } },
    },
  })
  // Looks are found by `_id`, not by place: `button_5th` leads to "five", the third in the list.
  // `button_4th` has no entry here, so both defaults stay.
  const components = { button: { _id: 'one' }, button_2nd: { _id: 'two' }, button_5th: { _id: 'five' } }
  const look = actionLook({ components }, key)
  expect([look.box.backgroundColor, look.secondaryBox.backgroundColor]).toEqual(expected)
  // The theme's progress colour equals the box of "one", so without an adjustment the bar would
  // vanish in the first and last cases.
  expect(look.fill, 'the progress stands out').not.toBe(look.box.backgroundColor)
})
