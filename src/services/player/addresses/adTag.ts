// Builds the URL that requests ads from the operator's ad server.

import { addresses, joinUrl } from '../../../base/app/deployment/globals'
import {
  isAndroidPhone,
  isAndroidTablet,
  isAndroidTV,
  isAppleTV,
  isFireTV,
  isIOSPhone,
  isIPad,
  isTitanOS,
  isTizen,
  isVega,
  isVidaa,
  isWeb,
  isWebOS,
} from '../../../base/app/device/platform'
import { getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { findStyling } from '../../../base/schemas/descriptor/elements'
import { publicDeviceId } from '../../account/signInMethods/guestAccount'
import { cacheBuster } from './fastParams'

const DEVICE_CODES: [applies: () => boolean, deviceType: string, deviceOs: string][] = [
  [isWeb, '1', '1'],
  [isAndroidPhone, '2', '5'],
  [isIOSPhone, '2', '6'],
  [isAndroidTablet, '3', '5'],
  [isIPad, '3', '6'],
  [() => deviceStore.getState().isSetTopBox, '4', '5'],
  [isTizen, '5', '8'],
  [isWebOS, '5', '9'],
  [isAndroidTV, '5', '7'],
  [isFireTV, '5', '13'],
  [isVidaa, '5', '11'],
  [isVega, '5', '14'],
  [isTitanOS, '5', '15'],
  [isAppleTV, '5', '10'],
]

export function getCastoolaDeviceInfo(): { deviceType: string; deviceOs: string } {
  const [, deviceType = '5', deviceOs = '0'] = DEVICE_CODES.find(([applies]) => applies()) ?? []
  return { deviceType, deviceOs }
}

let hasHadAd = false

/** "everytime" means every other time, despite its name. */
function isAdDue(occurrence: string | undefined): boolean {
  if (occurrence !== 'onetime' && occurrence !== 'everytime') return occurrence === 'eachtime'
  const isDue = !hasHadAd
  hasHadAd = isDue || occurrence === 'onetime'
  return isDue
}

const typeCode = (type: string) =>
  type === 'CatchupTV' ? 'c' : hasContentAdapter(type) ? getContentAdapter(type).uiConfig.castoolaAdType : 'o'

/** Returns an empty string if there is no ad to request. */
export function getCatoolaVast(
  id: string,
  name: string,
  genre: string,
  start: number,
  end: number,
  duration: number,
): string {
  const screen = appStore.getState().application.screens?.find(screen => screen.type === 'Player')
  const { publisher_id, occurrence, single, type = '', types } = findStyling(screen?.content, 'castoolavast') ?? {}
  if (!types?.some(({ name }) => name === 'Channels') || !isAdDue(occurrence)) return ''

  const { deviceType, deviceOs } = getCastoolaDeviceInfo()
  const profile = profileStore.getState().currentProfile
  const isChannel = type === 'Channels' || type === 'Cams'
  const query = Object.entries({
    subscriber_id: authStore.getState().userId,
    device_type: deviceType,
    device_id: publicDeviceId(),
    consent: profile.consent ?? true,
    profile_id: profile.id ?? '',
    operating_system: deviceOs,
    bust: cacheBuster(),
    content_type: typeCode(type),
    content_id: id,
    ...(isChannel ? { channel: name, genre, start_ts: start, end } : { genre, duration }),
    vast_version: '3.0',
  }).map(([key, value]) => `${key}=${encodeURI(String(value))}`)
  const placement = isChannel && single !== false ? 'position' : 'multiple'
  return joinUrl(addresses().adServer, `/${publisher_id}/v2.5/ads/${placement}?${query.join('&')}`)
}
