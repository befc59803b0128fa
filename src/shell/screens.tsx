// Assigns a component to each route.

import { lazyComponent, lazyModule } from '../base/app/lazyCode/lazyComponent'
import { heroRegistry } from '../base/app/registries'
import { findScreen } from '../base/app/routes/currentScreen'
import { ACCOUNT_ROUTES, MENU_ROUTES, PLAYER_ROUTES } from '../base/app/routes/routeNames'
import { ScreenNames } from '../base/app/routes/screenNames'
import { registerScreens, type ScreenComponent, sameScreenFor } from '../base/app/routes/screenRegistry'
import { appStore } from '../base/app/stores/appStore'
import { measureWideLogos } from '../elements/screen/header/wideLogo'
import { Language } from '../pages/account/start/Language'
import { HeroSingle, HeroSleek, HeroSlider } from './layouts'
import { MenuNavigator } from './menus/MenuNavigator'
import { NoInternet } from './navigation/NoInternet'

const catalogue = lazyModule(() => import('./navigation/screensMap'))

const Login = lazyComponent(() => import('../pages/account/signIn/Login'), 'Login')
const Loader = lazyComponent(() => import('../pages/account/start/LoaderScreen'), 'LoaderScreen')
const Profiles = lazyComponent(() => import('../pages/profiles/picker/Profiles'), 'Profiles')

const account = lazyModule(() => import('../pages/account/accountPages'))

const AccountScreen: ScreenComponent = ({ route }) => {
  const Page = account.read().ACCOUNT_PAGES[route.name]
  return Page && <Page route={route} />
}

const CatalogueScreen: ScreenComponent = ({ route }) => {
  const Screen = catalogue.read().ScreensMap[route.name]
  return Screen && <Screen route={route} />
}

export function initScreens(): void {
  registerScreens({
    ...sameScreenFor([...MENU_ROUTES, ...PLAYER_ROUTES], CatalogueScreen),
    ...sameScreenFor(ACCOUNT_ROUTES, AccountScreen),
    [ScreenNames.Disclaimer]: lazyComponent(() => import('../pages/account/Disclaimer'), 'DisclaimerScreen'),
    [ScreenNames.Pwa]: lazyComponent(() => import('../pages/help/Pwa'), 'Pwa'),
    [ScreenNames.Sharing]: lazyComponent(() => import('../pages/account/sharing/Sharing'), 'Sharing'),
    [ScreenNames.Language]: Language,
    [ScreenNames.Login]: Login,
    [ScreenNames.Loader]: Loader,
    ...sameScreenFor([ScreenNames.Profiles, ScreenNames.Switch_Profile], Profiles),
    ...sameScreenFor(
      [ScreenNames.Profile_Add, ScreenNames.Profile_Edit],
      lazyComponent(() => import('../pages/profiles/form/ProfileForm'), 'ProfileForm'),
    ),
    [ScreenNames.Settings]: lazyComponent(() => import('../pages/settings/Settings'), 'Settings'),
    [ScreenNames.Search]: lazyComponent(() => import('../pages/search/Search'), 'Search'),
    [ScreenNames.Library]: lazyComponent(() => import('../pages/library/Library'), 'Library'),
    [ScreenNames.Library_Section]: lazyComponent(() => import('../pages/library/LibrarySection'), 'LibrarySection'),
    [ScreenNames.Wallet]: lazyComponent(() => import('../pages/wallet/Wallet'), 'Wallet'),
    [ScreenNames.Overview]: lazyComponent(() => import('../pages/overview/Overview'), 'Overview'),
    [ScreenNames.News_Details]: lazyComponent(() => import('../pages/feeds/article/NewsDetails'), 'NewsDetails'),
    [ScreenNames.Trailer_Player]: lazyComponent(
      () => import('../pages/details/trailer/TrailerPlayer'),
      'TrailerPlayer',
    ),
    [ScreenNames.Verticals]: lazyComponent(() => import('../pages/verticals/browse/Verticals'), 'Verticals'),
    [ScreenNames.Vertical_Player]: lazyComponent(() => import('../pages/verticals/VerticalPlayer'), 'VerticalPlayer'),
    [ScreenNames.Game_Webview]: lazyComponent(() => import('../pages/game/GameView'), 'GameView'),
    Navigator: MenuNavigator,
    [ScreenNames.NoInternet]: NoInternet,
  })
}

/** Preloads pages that may open before Home. */
export function loadStartScreens(): void {
  for (const screen of [Login, Loader, Profiles]) screen.preload()
}

export function loadCatalogueScreens(): void {
  catalogue.preload()
  measureWideLogos()
  const [, homeHero] =
    heroRegistry.resolve(findScreen(appStore.getState().application, ScreenNames.Home)?.hero?.[0]) ?? []
  for (const hero of [HeroSingle, HeroSlider, HeroSleek]) if (hero === homeHero) hero.preload()
}
