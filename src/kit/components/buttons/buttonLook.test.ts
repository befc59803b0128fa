import { expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { actionButtonLook } from './buttonLook'

const button = (_id: string, background_color: string) => ({ _id, background_color, text_color: '#ffffff' })

test.each([
  ['the default components', undefined, ['#111111', '#222222']],
  ['the component of its key', 'button_5th', ['#555555', '#555555']],
  ['the default components if that of its key is missing', 'button_4th', ['#111111', '#222222']],
] as const)('a button takes its style from %s', (_, key, expected) => {
  appStore.setState({
    application: {
      components: { buttons: [button('one', '#111111'), button('two', '#222222'), button('five', '#555555')] },
      theme: { progresses: { progress: '#111111' } },
    },
  })
  const components = { button: { _id: 'one' }, button_2nd: { _id: 'two' }, button_5th: { _id: 'five' } }
  const look = actionButtonLook({ components }, key)
  expect([look.box.backgroundColor, look.secondaryBox.backgroundColor]).toEqual(expected)
  expect(look.fill, 'the progress bar differs from the button').not.toBe(look.box.backgroundColor)
})
