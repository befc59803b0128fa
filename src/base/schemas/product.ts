// The type of a subscription's product file, which says what the viewer may see and use.
import type { AppDescriptor } from './descriptor'
import type { Received } from './parse'

type Flags<Name extends string> = Record<Name, boolean>

interface Title {
  language: string
  title: string
}

interface Product {
  name: string
  /** Ids of the catalogue's bundles by kind, such as "movies". */
  bundles: Record<string, string[]>
  upsell_bundles: Record<string, string[]>
  services: { catchuptv: boolean; pausetv: boolean; recordings: { recordings: boolean; hours: number } }
  settings: {
    max_allowed_devices: number
    /** If empty, all addresses may sign in. */
    ip_access: { ip_address: string }[]
    /** English country names. If empty, all countries are allowed. */
    geolocks: { countries: string[] }
    /** In days. */
    epg_retention: number
    wallet_enabled: boolean
    devices: {
      mediaplayers: Flags<'androidtv' | 'firetv' | 'tvos'>
      smart_tvs: Flags<'tizen' | 'webos' | 'vidaa' | 'titanos'>
      tablets: Flags<'android' | 'ios'>
      phones: Flags<'android' | 'ios'>
      web: Flags<'osx' | 'windows'>
      stb: Flags<'android'>
    }
  }
  upsell: { image: string; url: string; title: Title[]; descriptions: { language: string; description: string }[] }
  app_stores: NonNullable<AppDescriptor['branding']>['app_store_links']
  sec: {
    buydrm: Record<'license_url_widevine' | 'license_url_fairplay' | 'certificate_url_fairplay' | 'custom_data', string>
    irdeto: Record<'license_url_widevine' | 'account_id', string>
    /** Keys that sign stream URLs, stored with their halves swapped. */
    token: Record<'ak' | 'akl' | 'fl', string>
  }
}

export type ProductFile = Received<Product>
