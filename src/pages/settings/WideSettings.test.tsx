import { act, type ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { getMessages } from '../../services/profiles/messages'
import { WideSettings } from './WideSettings'

const page = vi.hoisted(() => ({
  press: (_menu: string) => {},
  box: ({ children }: { children?: ReactNode }) => children,
  nothing: () => null,
}))
vi.mock('../../services/profiles/messages')
vi.mock('../../base/app/routes/page', async original => ({
  ...(await original<object>()),
  useRoute: () => ({ key: 'settings', name: 'Settings' }),
}))
vi.mock('../../kit/focus/FocusGroup', () => ({ FocusGroup: page.box }))
vi.mock('../../kit/focus/scrolling/ScrollView', () => ({ ScrollView: page.box }))
vi.mock('../../kit/focus/primitives', async original => ({ ...(await original<object>()), View: page.box }))
vi.mock('../../kit/components/buttons/ButtonIcon', () => ({ ButtonSpinner: page.nothing }))
vi.mock('./cards/SettingsPageFrame', () => ({ SettingsPageFrame: page.box }))
vi.mock('./cards/SettingsCard', () => ({ SettingsCard: page.nothing }))
vi.mock('./RenderMenu', () => ({
  ENTRY_WIDTH: {},
  RenderMenu({ onPress }: { onPress: typeof page.press }) {
    page.press = onPress
    return null
  },
}))

test('on a television, a press on a settings entry retries its failed request', async () => {
  const load = vi.mocked(getMessages).mockRejectedValueOnce(new TypeError('Failed to fetch')).mockResolvedValue([])
  mount(<WideSettings entries={[{ menu: 'Messages', name: 'messages' }]} onAction={() => {}} />)
  await act(async () => page.press('Messages'))
  expect(load).toHaveBeenCalledTimes(2)
})
