// Which of an item's addresses this device plays.
import { deviceStore } from '../../../app/stores/deviceStore'
import { capabilities } from '../../../host/capabilities'

export type Streams = Partial<Record<'url' | 'url_apple' | 'trailer' | 'trailer_apple', string>> & {
  urls?: Partial<Record<'ios_tvos' | 'tizen_webos' | 'standard_url', string>>
  /** Where another host's address of a film is looked up. */
  external?: { type?: string; api?: string; headers?: readonly unknown[] }
}

/** The best first. A browser that runs in a data centre takes Apple's. */
const addressKinds = () => [
  ...(deviceStore.getState().cloudBrowser ? ['ios_tvos' as const] : []),
  ...capabilities().streams,
]

/** Of a channel, camera or station. */
export const getPlatformStreamUrl = ({ streams }: { streams?: Streams }): string =>
  addressKinds()
    .map(kind => streams?.urls?.[kind])
    .find(Boolean) ?? ''

export const prefersHlsSource = (): boolean => addressKinds()[0] === 'ios_tvos'

/** Of what is played on demand. */
export function getOnDemandUrl(streams: Streams | undefined, kind: 'url' | 'trailer' = 'url'): string {
  return (prefersHlsSource() && streams?.[`${kind}_apple`]) || streams?.[kind] || ''
}

/** Any trailer is better than none: where the device's own kind is missing, it tries the other. */
export const resolveTrailerSource = (streams: Streams | undefined): string | undefined =>
  getOnDemandUrl(streams, 'trailer') || streams?.trailer_apple || undefined
