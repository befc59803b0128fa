// Which screen each route shows. A screen's code is loaded when it is first opened, and every `import()` of one stands
// here.
import { Language } from '../account/start/Language'
import { lazyComponent, lazyModule } from '../app/lazyComponent'
import { heroRegistry } from '../app/registries'
import { findScreen } from '../app/routes/currentScreen'
import { MENU_ROUTES, PLAYER_ROUTES, START_ROUTES } from '../app/routes/routeNames'
import { ScreenNames } from '../app/routes/screenNames'
import { registerScreens, type ScreenComponent, sharedScreen } from '../app/routes/screenRegistry'
import { appStore } from '../app/stores/appStore'
import { RoutePage } from '../components/RoutePage'
import { ScreenWrapper } from '../components/ScreenWrapper'
import { MenuNavigator } from '../menus/MenuNavigator'
import { NoInternet } from '../navigation/NoInternet'
import { HeroSingle, HeroSleek, HeroSlider } from './layouts'

const catalogue = lazyModule(() => import('../navigation/screensMap'))

const Login = lazyComponent(() => import('../account/signIn/Login'), 'Login')
const Loader = lazyComponent(() => import('../account/start/LoaderScreen'), 'LoaderScreen')
const Profiles = lazyComponent(() => import('../profiles/picker/Profiles'), 'Profiles')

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
    [ScreenNames.Language]: Language,
    [ScreenNames.Login]: Login,
    [ScreenNames.Loader]: Loader,
    ...sharedScreen([ScreenNames.Profiles, ScreenNames.Switch_Profile], Profiles),
    [ScreenNames.Settings]: lazyComponent(() => import('../pages/settings/Settings'), 'Settings'),
    [ScreenNames.Overview]: lazyComponent(() => import('../pages/overview/Overview'), 'Overview'),
    [ScreenNames.Trailer_Player]: lazyComponent(() => import('../details/trailer/TrailerPlayer'), 'TrailerPlayer'),
    Navigator: MenuNavigator,
    [ScreenNames.NoInternet]: NoInternet,
  })
}

/** The pages that every start passes through. */
export function loadStartScreens(): void {
  for (const screen of [Login, Loader, Profiles]) screen.preload()
}

export function loadCatalogueScreens(): void {
  catalogue.preload()
  const [, shown] = heroRegistry.resolve(findScreen(appStore.getState().application, ScreenNames.Home)?.hero?.[0]) ?? []
  for (const hero of [HeroSingle, HeroSlider, HeroSleek]) if (hero === shown) hero.preload()
}
