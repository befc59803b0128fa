// Where the start of the application leads.
import { isWeb, isWebBased } from '../../app/device/platform'
import { Navigation } from '../../app/routes/navigation'
import type { RouteParams } from '../../app/routes/routeTree'
import { ScreenNames } from '../../app/routes/screenNames'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { uiStore } from '../../app/stores/uiStore'
import { rememberLanguage } from '../../app/texts/rememberLanguage'
import { ActionType } from '../../diagnostics/service/reports/names'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { onlyConfirmsCode } from './launchPurpose'
import { fetchNestedAppData } from './services'
import { takeSharedTitle } from './shareLink'
import { currentSignIn } from './signIn/signInNumber'

type Params = RouteParams | undefined

export const replaceAllWith = (name: string, params?: RouteParams): void =>
  Navigation.reset({ routes: [{ name, params }] })

/** Reads everything anew, the account too: the viewer may have bought something in the operator's shop. */
export const refreshAll = (): void => replaceAllWith(ScreenNames.Loader, { isRefresh: true })

/** From a page that the sign-in form opens, or that stands alone. */
export function backToLogin(): void {
  if (Navigation.canGoBack()) Navigation.goBack()
  else replaceAllWith(ScreenNames.Login)
}

/** Leads on if it can. False: the viewer has to choose a language first. */
export function leaveStart(params: Params): boolean {
  const { application, selectedLanguage } = appStore.getState()
  const { languages, enable_nested } = application.settings ?? {}
  const { evergentAuthCode, appId, autoLogin, userId, pass } = authStore.getState()
  const [onlyLanguage] = languages?.length === 1 ? languages : []
  const sharedTitle = isWeb() ? takeSharedTitle() : undefined
  const isStranger = !userId || !pass

  if (evergentAuthCode !== null) {
    if (enable_nested === true && appId) void openRememberedService(appId, params)
    else replaceAllWith(ScreenNames.Login)
  } else if (onlyConfirmsCode()) replaceAllWith(ScreenNames.LoginCode)
  else if (sharedTitle && isStranger) replaceAllWith(ScreenNames.Sharing, sharedTitle)
  else if (onlyLanguage) {
    chooseLanguage(onlyLanguage.name ?? '', onlyLanguage.code ?? '')
    goOn({ signIn: params })
  } else if ((autoLogin || sharedTitle) && selectedLanguage)
    goOn({ signIn: params, guest: isWebBased() ? undefined : params })
  else return false
  return true
}

export function selectAppLanguage(name: string, code: string, params?: RouteParams): void {
  chooseLanguage(name, code)
  if (onlyConfirmsCode()) Navigation.navigate(ScreenNames.LoginCode)
  else goOn({ signIn: params }, Navigation.navigate)
}

function chooseLanguage(name: string, code: string): void {
  rememberLanguage(name, code)
  Reporting.sendReport('action', { actionType: ActionType.SELECT_LANGUAGE })
}

/** The viewer is to choose again. */
export function forgetLanguage(): void {
  appStore.setState({ selectedLanguage: '', selectedLanguageCode: '' })
  authStore.setState({ autoLogin: false })
}

export function openAfterOnboarding(): void {
  const { enable_nested, enable_anonymous } = appStore.getState().application.settings ?? {}
  if (enable_anonymous) replaceAllWith(ScreenNames.Anonymous)
  else replaceAllWith(enable_nested === true ? ScreenNames.Services : ScreenNames.Login)
}

/** `open`: how a service, or the choice of one, opens. Only a list of languages that was shown may stay beneath. */
function goOn(paramsOf: { signIn: Params; guest?: Params }, open = replaceAllWith): void {
  const { enable_onboarding, enable_nested, enable_anonymous } = appStore.getState().application.settings ?? {}
  const { appId } = authStore.getState()
  const needsOnboarding = enable_onboarding === true && !uiStore.getState().isOnboardingFinished

  if (enable_anonymous === true) {
    replaceAllWith(ScreenNames.Anonymous, paramsOf.guest)
  } else if (needsOnboarding) {
    replaceAllWith(ScreenNames.Onboarding)
  } else if (enable_nested === true && appId) {
    void openRememberedService(appId, paramsOf.signIn, open)
  } else if (enable_nested === true) {
    open(ScreenNames.Services, paramsOf.signIn)
  } else replaceAllWith(ScreenNames.Login, paramsOf.signIn)
}

async function openRememberedService(appId: string, params: Params, open = replaceAllWith): Promise<void> {
  const isCurrent = currentSignIn()
  const isSettled = await fetchNestedAppData(appId)
  if (isCurrent()) open(isSettled ? ScreenNames.Login : ScreenNames.Services, params)
}
