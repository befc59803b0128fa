import type { RouteParams } from '../../base/app/routes/routeTree'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { returnToDeploymentDescriptor } from './services'
import { beginSignIn } from './signIn/signInGuard'
import { forgetLanguage, resetNavigationTo } from './startRoute'

export function pageBeforeSignIn(): string | undefined {
  const { settings } = appStore.getState().application
  const { enable_nested, nested_apps = [], languages = [], enable_anonymous, enable_upsell } = settings ?? {}
  const hasServices = authStore.getState().orginalPackageId || enable_nested === true || nested_apps.length > 0
  if (hasServices) return ScreenNames.Services
  if (languages.length > 1) return ScreenNames.Language
  return enable_anonymous === true && enable_upsell === true ? ScreenNames.Anonymous : undefined
}

export async function goBackFromSignIn(params?: RouteParams): Promise<void> {
  const previousPage = pageBeforeSignIn()
  if (!previousPage) return
  const isCurrent = beginSignIn()
  if (previousPage === ScreenNames.Services) await returnToDeploymentDescriptor()
  else if (previousPage === ScreenNames.Language) forgetLanguage()
  else authStore.setState({ autoLogin: false })
  if (isCurrent()) resetNavigationTo(previousPage, params)
}
