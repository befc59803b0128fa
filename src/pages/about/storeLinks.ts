// Where the application can be installed from.

import { webAddress } from '../../app/requests/webAddress'
import { appStore } from '../../app/stores/appStore'
import { inLanguageOrFirst } from '../../app/texts/inLanguage'
import type { AppDescriptor } from '../../schemas/descriptor'
import { isPlainObject } from '../../schemas/values'

type StoreLinks = NonNullable<AppDescriptor['branding']>['app_store_links']
export type StoreLink = { key: string; url: string; text: string }

const STORES = ['google', 'apple', 'amazon', 'vidaa', 'samsung', 'lg', 'roku', 'apk'] as const

/** `fallback` counts only when the branding has no record of links at all. */
export function resolveAppStoreLinks(branding: StoreLinks, language: string, fallback?: unknown): StoreLink[] {
  const links = branding ?? (isPlainObject(fallback) ? (fallback as StoreLinks) : undefined)
  const translations = Array.isArray(links?.translations) ? links.translations : []
  const texts = inLanguageOrFirst(translations, language, 'English')
  return STORES.flatMap(key => {
    const url = links?.[`${key}_url`]
    if (typeof url !== 'string' || !url) return []
    return { key, url: webAddress(url), text: texts?.[`${key}_text`] ?? '' }
  })
}

export function storeLinks(): StoreLink[] {
  const { application, cart, selectedLanguage } = appStore.getState()
  return resolveAppStoreLinks(application.branding?.app_store_links, selectedLanguage, cart.app_stores)
}
