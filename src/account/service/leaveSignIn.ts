// The way back from a sign-in page: to the choice of the service, else to that of the language.
import type { RouteParams } from '../../app/routes/routeTree'
import { ScreenNames } from '../../app/routes/screenNames'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { leaveService } from './services'
import { beginSignIn } from './signIn/signInNumber'
import { forgetLanguage, replaceAllWith } from './startRoute'

export function stepBeforeSignIn(): string | undefined {
  const { enable_nested, nested_apps = [], languages = [] } = appStore.getState().application.settings ?? {}
  const hasServices = authStore.getState().orginalPackageId || enable_nested === true || nested_apps.length > 0
  if (hasServices) return ScreenNames.Services
  return languages.length > 1 ? ScreenNames.Language : undefined
}

export async function leaveSignIn(params?: RouteParams): Promise<void> {
  const step = stepBeforeSignIn()
  if (!step) return
  const isCurrent = beginSignIn()
  if (step === ScreenNames.Services) await leaveService()
  else forgetLanguage()
  if (isCurrent()) replaceAllWith(step, params)
}
