// Shows the controls in their states, to look at and to test with keys. Each group of controls has a page of its own:
// /workbench/controls.html?page=buttons
import type { ComponentType } from 'react'
import { createRoot } from 'react-dom/client'
import { getGlobals } from '../src/base/app/deployment/globals'
import { NavigationClearanceProvider } from '../src/base/app/layout/navigationClearance'
import { appStore } from '../src/base/app/stores/appStore'
import { deviceStore } from '../src/base/app/stores/deviceStore'
import { startComputerKeys } from '../src/kit/focus/moving/computerKeys'
import { startPointerInput } from '../src/kit/focus/moving/pointer'
import { startRemoteKeys } from '../src/kit/focus/moving/remote'
import { OverlayHost } from '../src/kit/focus/Overlay'
import { View } from '../src/kit/focus/primitives'
import { registerFonts } from '../src/kit/styles/fonts'
import { getApp, getLanguages } from '../src/services/content/configuration/appLoader'

const pages = import.meta.glob<{ default: ComponentType }>('./pages/*.tsx')

deviceStore.setState({ isConnectedToNetwork: true })
await getApp(getGlobals().AppPackageID)
const { settings, client } = appStore.getState().application
await getLanguages(settings?.languages, client)

registerFonts()
startRemoteKeys()
startPointerInput()
startComputerKeys()

const name = new URLSearchParams(location.search).get('page') ?? 'buttons'
const { default: Page } = (await pages[`./pages/${name}.tsx`]?.()) ?? { default: () => null }
createRoot(document.getElementById('root') as HTMLElement).render(
  <View style={{ height: '100%' }}>
    <NavigationClearanceProvider>
      <Page />
      <OverlayHost />
    </NavigationClearanceProvider>
  </View>,
)
