// Chooses the pages between the start of the application and the sign-in.
import { isWeb, isWebBased } from '../../base/app/device/platform'
import { Navigation } from '../../base/app/routes/navigation'
import type { RouteParams } from '../../base/app/routes/routeTree'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { uiStore } from '../../base/app/stores/uiStore'
import { setAppLanguage } from '../../base/app/texts/setAppLanguage'
import { Reporting } from '../diagnostics/reports/Reporting'
import { ActionType } from '../diagnostics/reports/reportTypes'
import { isPairingOnlyBrowser } from './launchPurpose'
import { fetchNestedAppData } from './services'
import { takeSharedTitle } from './shareLink'
import { createSignInGuard } from './signIn/signInGuard'

type Params = RouteParams | undefined

export const resetNavigationTo = (name: string, params?: RouteParams): void =>
  Navigation.reset({ routes: [{ name, params }] })

export const refreshAccountAndCatalogue = (): void => resetNavigationTo(ScreenNames.Loader, { isRefresh: true })

export function backToLogin(): void {
  if (Navigation.canGoBack()) Navigation.goBack()
  else resetNavigationTo(ScreenNames.Login)
}

/** Returns false if the viewer has to choose a language first. */
export function continueStartup(params: Params): boolean {
  const { application, selectedLanguage } = appStore.getState()
  const { languages, enable_nested } = application.settings ?? {}
  const { evergentAuthCode, appId, autoLogin, userId, pass } = authStore.getState()
  const [onlyLanguage] = languages?.length === 1 ? languages : []
  const sharedTitle = isWeb() ? takeSharedTitle() : undefined
  const hasNoAccount = !userId || !pass

  if (evergentAuthCode !== null) {
    if (enable_nested === true && appId) void openRememberedService(appId, params)
    else resetNavigationTo(ScreenNames.Login)
  } else if (isPairingOnlyBrowser()) resetNavigationTo(ScreenNames.LoginCode)
  else if (sharedTitle && hasNoAccount) resetNavigationTo(ScreenNames.Sharing, sharedTitle)
  else if (onlyLanguage) {
    chooseLanguage(onlyLanguage.name ?? '', onlyLanguage.code ?? '')
    openNextPage({ signIn: params })
  } else if ((autoLogin || sharedTitle) && selectedLanguage)
    openNextPage({ signIn: params, guest: isWebBased() ? undefined : params })
  else return false
  return true
}

export function selectAppLanguage(name: string, code: string, params?: RouteParams): void {
  chooseLanguage(name, code)
  if (isPairingOnlyBrowser()) Navigation.navigate(ScreenNames.LoginCode)
  else openNextPage({ signIn: params }, Navigation.navigate)
}

function chooseLanguage(name: string, code: string): void {
  setAppLanguage(name, code)
  Reporting.sendReport('action', { actionType: ActionType.SELECT_LANGUAGE })
}

/** Also turns off the automatic sign-in. */
export function forgetLanguage(): void {
  appStore.setState({ selectedLanguage: '', selectedLanguageCode: '' })
  authStore.setState({ autoLogin: false })
}

export function openAfterOnboarding(): void {
  const { enable_nested, enable_anonymous } = appStore.getState().application.settings ?? {}
  if (enable_anonymous) resetNavigationTo(ScreenNames.Anonymous)
  else resetNavigationTo(enable_nested === true ? ScreenNames.Services : ScreenNames.Login)
}

/** `open` opens the list of services, or the sign-in to the remembered one. Other pages reset the navigation. */
function openNextPage(paramsOf: { signIn: Params; guest?: Params }, open = resetNavigationTo): void {
  const { enable_onboarding, enable_nested, enable_anonymous } = appStore.getState().application.settings ?? {}
  const { appId } = authStore.getState()
  const needsOnboarding = enable_onboarding === true && !uiStore.getState().isOnboardingFinished

  if (enable_anonymous === true) {
    resetNavigationTo(ScreenNames.Anonymous, paramsOf.guest)
  } else if (needsOnboarding) {
    resetNavigationTo(ScreenNames.Onboarding)
  } else if (enable_nested === true && appId) {
    void openRememberedService(appId, paramsOf.signIn, open)
  } else if (enable_nested === true) {
    open(ScreenNames.Services, paramsOf.signIn)
  } else resetNavigationTo(ScreenNames.Login, paramsOf.signIn)
}

async function openRememberedService(appId: string, params: Params, open = resetNavigationTo): Promise<void> {
  const isCurrent = createSignInGuard()
  const canSignIn = await fetchNestedAppData(appId)
  if (isCurrent()) open(canSignIn ? ScreenNames.Login : ScreenNames.Services, params)
}
