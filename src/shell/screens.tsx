// Which screen each route shows. A screen's code is loaded when it is first opened, and every `import()` of one stands
// here.
import { use } from 'react'
import { MENU_ROUTES, PLAYER_ROUTES, START_ROUTES } from '../app/routes/routeNames'
import { ScreenNames } from '../app/routes/screenNames'
import { registerScreens, type ScreenComponent, sharedScreen } from '../app/routes/screenRegistry'
import { RoutePage } from '../components/RoutePage'
import { ScreenWrapper } from '../components/ScreenWrapper'
import { MenuNavigator } from '../menus/MenuNavigator'
import { NoInternet } from '../navigation/NoInternet'

const RETRY_MS = 1000

async function loadUntilThere<Code>(load: () => Promise<Code>): Promise<Code> {
  try {
    return await load()
  } catch {
    await new Promise(resolve => setTimeout(resolve, RETRY_MS))
    return loadUntilThere(load)
  }
}

// Once the code is there, a screen shows in the very frame that opens it; React's own `lazy` would draw nothing first.
function loadedOnce<Code>(load: () => Promise<Code>) {
  let loading: Promise<Code> | undefined
  const start = () => {
    if (loading) return loading
    const started = loadUntilThere(load)
    // React reads these two, and then doesn't wait.
    started.then(value => Object.assign(started, { status: 'fulfilled', value }))
    loading = started
    return started
  }
  return { start, read: (): Code => use(start()) }
}

const catalogue = loadedOnce(() => import('../navigation/screensMap'))

const Placeholder: ScreenComponent = ({ route }) => (
  <ScreenWrapper style={{ flex: 1 }}>
    <RoutePage name={route.name} />
  </ScreenWrapper>
)

const CatalogueScreen: ScreenComponent = ({ route }) => {
  const Screen = catalogue.read().ScreensMap[route.name] ?? Placeholder
  return <Screen route={route} />
}

export function initScreens(): void {
  registerScreens({
    ...sharedScreen([...MENU_ROUTES, ...PLAYER_ROUTES], CatalogueScreen),
    ...sharedScreen(START_ROUTES, Placeholder),
    Navigator: MenuNavigator,
    [ScreenNames.NoInternet]: NoInternet,
  })
}

export const loadCatalogueScreens = (): void => void catalogue.start()
