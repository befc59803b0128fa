import { expect, test } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { withVideoTextColors } from './videoTextColors'

const look = (texts: object) =>
  withVideoTextColors({ type: 'Standard', texts } as Parameters<typeof withVideoTextColors>[0]).texts

test('text colours for a light page become white, and texts without a colour stay without one', () => {
  const app = { background_color1: '#f7f4ee', background_color2: '', devicebar_color: '' }
  appStore.setState({ application: { theme: { app } } })
  expect(look({ title_color: '#1c2430', title_bold: true })).toEqual({ title_color: '#ffffff', title_bold: true })
  expect(look({ subtext_color: '#f2a65e' })).toEqual({ subtext_color: '#f2a65e' })
})
