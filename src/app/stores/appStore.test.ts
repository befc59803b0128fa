import { expect, test } from 'vitest'
import { appStore } from './appStore'

test('a descriptor replaces the last one whole, with a radius for its images', () => {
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
  expect(appStore.getState().application).toEqual({ deployment: 'Main', theme: { images: { radius: 0 } } })
})
