// Picks the stream address of an item that suits this device.
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { capabilities } from '../../../base/host/capabilities'

export type Streams = Partial<Record<'url' | 'url_apple' | 'trailer' | 'trailer_apple', string>> & {
  urls?: Partial<Record<'ios_tvos' | 'tizen_webos' | 'standard_url', string>>
  /** Where to look up the address of a title that an external video service hosts. */
  external?: { type?: string; api?: string; headers?: readonly unknown[] }
}

/** In order of preference. */
const preferredAddressKinds = () => [
  ...(deviceStore.getState().cloudBrowser ? ['ios_tvos' as const] : []),
  ...capabilities().streams,
]

/** The live address of a channel, a camera or a radio station. */
export const getPlatformStreamUrl = ({ streams }: { streams?: Streams }): string =>
  preferredAddressKinds()
    .map(kind => streams?.urls?.[kind])
    .find(Boolean) ?? ''

export const prefersHlsSource = (): boolean => preferredAddressKinds()[0] === 'ios_tvos'

/** In order of preference. */
const onDemandFields = (kind: 'url' | 'trailer') => (prefersHlsSource() ? ([`${kind}_apple`, kind] as const) : [kind])

export const getOnDemandUrl = (streams: Streams | undefined, kind: 'url' | 'trailer' = 'url'): string =>
  onDemandFields(kind)
    .map(field => streams?.[field])
    .find(Boolean) ?? ''

/** The fields of a record from which this device reads the address of its stream. */
export const addressFields = (isLive: boolean): string[] =>
  isLive
    ? preferredAddressKinds().map(kind => `streams.urls.${kind}`)
    : onDemandFields('url').map(field => `streams.${field}`)

/** Falls back to the trailer for Apple devices, as any trailer is better than none. */
export const resolveTrailerSource = (streams: Streams | undefined): string | undefined =>
  getOnDemandUrl(streams, 'trailer') || streams?.trailer_apple || undefined
