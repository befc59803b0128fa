// Adds the parameters of ad-supported free streams (FAST) to their addresses.

import { addresses, getGlobals, joinUrl } from '../../../base/app/deployment/globals'
import {
  isAndroidTV,
  isApple,
  isFireTV,
  isPhone,
  isTablet,
  isTV,
  isWeb,
  isWebBased,
} from '../../../base/app/device/platform'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { publicDeviceId } from '../../account/signInMethods/guestAccount'
import { withQueryParameter } from './catchup'

export type FastParams = { params?: readonly { name?: string; type?: string; value?: string }[] }
type Content = { id: string; name: string; type: string; random: number }

export const cacheBuster = (): number => 1000 + Math.floor(Math.random() * 9000)

const NOT_DEFINED = 'no defined yet'

function storePage(): string {
  const { AppPackageID } = getGlobals()
  const { store } = addresses()
  if (isWebBased()) return ''
  if (isApple()) return joinUrl(store, `/us/app/${appStore.getState().application.branding?.appleid ?? ''}`)
  if (isFireTV()) return joinUrl(store, `/gp/mas/dl/android?p=${AppPackageID}`)
  return isAndroidTV() || isPhone() || isTablet() ? joinUrl(store, `/store/apps/details?id=${AppPackageID}`) : ''
}

const deviceMake = () =>
  isPhone() ? 'Phone' : isTablet() ? 'Tablet' : isTV() ? 'Television' : isWeb() ? 'Desktop' : 'unknown'

function macroValues({ id, name, type, random }: Content): Map<string, unknown> {
  const { AppName, AppPackageID } = getGlobals()
  const device = deviceStore.getState()
  const { user } = authStore.getState()
  return new Map(
    Object.entries({
      'Random Number': random,
      UUID: publicDeviceId(),
      'App Bundle': AppPackageID,
      'App Store Url': storePage(),
      'App Store ID': random,
      'App Store Name': AppName,
      'Site Domain': random,
      'Site Name': AppName,
      'App Domain': AppName,
      'Content ID': id,
      'Content Name': name,
      'Content Name Per Type': ['Channels', 'Series', 'Movies'].includes(type) ? name : '',
      'IAB Category': NOT_DEFINED,
      'In App or Browser': NOT_DEFINED,
      'Device User Agent': globalThis.navigator?.userAgent,
      'Device Model': device.model,
      'Device OS': device.os,
      'Device OS Version': device.osVersion,
      'Device Type': device.deviceType,
      'Device Make': deviceMake(),
      'User IP Address': device.ipAddress,
      'User Country': user?.country,
      'User Latitude': user?.latitude,
      'User Longitude': user?.longitude,
      // Height and width are swapped on purpose.
      Height: 1920,
      Width: 1080,
      'US Privacy': '1---',
      GDRP: false,
      'Geo Type': 'IP',
      'Device Connection Type': 'cable',
      'Device ID Type': 'cookie',
      'Add a 0': 0,
      'Add a 1': 1,
    }),
  )
}

/** A macro without a value leaves its parameter empty. */
export function getFastParams(url: string, block: FastParams | undefined, content: Content): string {
  if (!block?.params?.length) return url
  const values = macroValues(content)
  return block.params.reduce((address, { name, type = '', value = '' }) => {
    const text = type === 'String' ? value : type === 'Output' ? NOT_DEFINED : encodeURI(String(values.get(type) ?? ''))
    return withQueryParameter(address, `${name}=${text}`)
  }, url)
}

export function getStreamParams(url: string, name: string, id: string, type: string, block?: FastParams): string {
  const random = cacheBuster()
  if (url.includes('distrotv')) notifyPartner(id, random)
  return url && getFastParams(url, block, { id, name, type, random })
}

function notifyPartner(contentId: string, random: number): void {
  const [device, app, id] = [publicDeviceId(), getGlobals().AppName, contentId].map(encodeURI)
  const query = `r=${random}&e=vplay&u=${device}&i=${random}&v=&f=&m=${app}&p=${app}&show=${id}&ep=${id}`
  fetchWithTimeout(joinUrl(addresses().pixel, `/i/1.gif?${query}`), { mode: 'no-cors' }).catch(() => {})
}
