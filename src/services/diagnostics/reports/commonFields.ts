// The fields that the usage reports share.

import { getGlobals } from '../../../base/app/deployment/globals'
import {
  isAndroid,
  isAndroidTV,
  isFireTV,
  isIOS,
  isPhone,
  isTablet,
  isTitanOS,
  isTizen,
  isTV,
  isTvOS,
  isVega,
  isVidaa,
  isWeb,
  isWebOS,
} from '../../../base/app/device/platform'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'

const PLATFORMS: [is: () => boolean, name: string][] = [
  [isFireTV, 'firetv'],
  [isAndroidTV, 'androidtv'],
  [isTvOS, 'tvos'],
  [isTizen, 'tizen'],
  [isWebOS, 'webos'],
  [isVidaa, 'vidaa'],
  [isVega, 'vegaos'],
  [isTitanOS, 'titanos'],
  [isIOS, 'ios'],
  [isAndroid, 'android'],
  [isWeb, 'webtv'],
]

function formFactor(): string {
  if (isTV()) return 'tv'
  if (isPhone()) return 'phone'
  return isTablet() ? 'tablet' : 'web'
}

/** Null if no customer is signed in. */
export function buildCommonShorthand() {
  const { user, userId } = authStore.getState()
  if (!user?.customer) return null
  const { application, city, countryIso2 } = appStore.getState()
  const { model, os } = deviceStore.getState()
  const { App_Version, AppPackageID } = getGlobals()
  return {
    s: application.deployment,
    av: App_Version,
    ap: AppPackageID,
    al: PLATFORMS.find(([is]) => is())?.[1] ?? 'unknown',
    lc: city,
    ll: countryIso2,
    dm: model,
    df: formFactor(),
    do: os,
    ci: userId,
    sc: user.customer.shopping_cartName ?? '',
  }
}
