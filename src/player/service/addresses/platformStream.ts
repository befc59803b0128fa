// Which of an item's addresses this device plays.
import { isApple, isPWA, isPWATablet, isWebBased } from '../../../app/device/platform'
import { deviceStore } from '../../../app/stores/deviceStore'

export type Streams = Partial<Record<'url' | 'url_apple' | 'trailer' | 'trailer_apple', string>> & {
  urls?: Partial<Record<'ios_tvos' | 'tizen_webos' | 'standard_url', string>>
  /** Where another host's address of a film is looked up. */
  external?: { type?: string; api?: string; headers?: readonly unknown[] }
}

/** On an iPhone or iPad every browser is one, and so is an installed application, whatever they call themselves. */
export function isSafari(): boolean {
  const { model, deviceOs } = deviceStore.getState()
  return model === 'Safari' || ((isPWA() || isPWATablet()) && /^(iOS|iPadOS|mac ?OS)/i.test(deviceOs))
}

const isAppleBrowser = (): boolean => deviceStore.getState().cloudBrowser || isSafari()

/** Of a channel, camera or station. */
export function getPlatformStreamUrl({ streams }: { streams?: Streams }): string {
  const { ios_tvos, tizen_webos, standard_url } = streams?.urls ?? {}
  if (isAppleBrowser() && ios_tvos) return ios_tvos
  return (isWebBased() ? tizen_webos : isApple() ? ios_tvos : standard_url) ?? ''
}

export const prefersHlsSource = (): boolean => isApple() || isAppleBrowser()

/** Of what is played on demand. */
export function getOnDemandUrl(streams: Streams | undefined, kind: 'url' | 'trailer' = 'url'): string {
  return (prefersHlsSource() && streams?.[`${kind}_apple`]) || streams?.[kind] || ''
}

/** Any trailer is better than none: where the device's own kind is missing, it tries the other. */
export const resolveTrailerSource = (streams: Streams | undefined): string | undefined =>
  getOnDemandUrl(streams, 'trailer') || streams?.trailer_apple || undefined
