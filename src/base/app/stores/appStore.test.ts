import { expect, test } from 'vitest'
import { appStore } from './appStore'

test('a new descriptor replaces the previous one completely, and images get a default radius', () => {
  const { setApplication } = appStore.getState()
  const menus = [{ name: 'Home' }, { name: 'Movies' }]
  appStore.setState({ selectedLanguage: 'Deutsch' })
  setApplication({ client: 'Demo', menus, theme: { fonts: 'Lato', images: { margin: 8, radius: 12 } } })
  appStore.setState(({ application }) => ({ application: { ...application, menus: menus.slice(0, 1) } }))
  expect(appStore.getState()).toMatchObject({
    application: { client: 'Demo', theme: { fonts: 'Lato', images: { margin: 8, radius: 12 } } },
    originalMenus: menus,
  })

  setApplication({ deployment: 'Main' })
  expect(appStore.getState()).toMatchObject({ originalMenus: [], selectedLanguage: 'Deutsch' })
  expect(appStore.getState().application).toMatchObject({ deployment: 'Main', theme: { images: { radius: 0 } } })
  expect(appStore.getState().application).not.toHaveProperty('client')
})

const languagesFor = (settings: object | undefined) => {
  appStore.getState().setApplication({ settings })
  return appStore.getState().application.settings?.languages?.map(({ name }) => name)
}

test.each([
  [undefined, 'English'],
  [{ languages: [] }, 'English'],
  [{ languages: [{ code: 'de' }] }, 'English'],
  [{ languages: [{ name: 'Deutsch', code: 'de' }] }, 'Deutsch'],
])(
  'the settings %j offer the language %s, and a later service without languages offers the same one',
  (settings, name) => {
    appStore.setState({ application: {} })
    expect(languagesFor(settings)).toEqual([name])
    expect(languagesFor({})).toEqual([name])
  },
)
