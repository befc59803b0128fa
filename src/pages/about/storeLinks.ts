// Finds the links for installing the application, which lead to app stores or to its APK file.

import { ensureUrlScheme } from '../../base/app/requests/ensureUrlScheme'
import { appStore } from '../../base/app/stores/appStore'
import { findByLanguageOrFirst } from '../../base/app/texts/findByLanguage'
import type { AppDescriptor } from '../../base/schemas/descriptor'
import { isPlainObject } from '../../base/schemas/values'

type StoreLinks = NonNullable<AppDescriptor['branding']>['app_store_links']
export type StoreLink = { key: string; url: string; text: string }

const STORES = ['google', 'apple', 'amazon', 'vidaa', 'samsung', 'lg', 'roku', 'apk'] as const

/** `fallback` is used if the branding has no `app_store_links`. */
export function resolveAppStoreLinks(branding: StoreLinks, language: string, fallback?: unknown): StoreLink[] {
  const links = branding ?? (isPlainObject(fallback) ? (fallback as StoreLinks) : undefined)
  const translations = Array.isArray(links?.translations) ? links.translations : []
  const texts = findByLanguageOrFirst(translations, language, 'English')
  return STORES.flatMap(key => {
    const url = links?.[`${key}_url`]
    if (typeof url !== 'string' || !url) return []
    return { key, url: ensureUrlScheme(url), text: texts?.[`${key}_text`] ?? '' }
  })
}

export function storeLinks(): StoreLink[] {
  const { application, cart, selectedLanguage } = appStore.getState()
  return resolveAppStoreLinks(application.branding?.app_store_links, selectedLanguage, cart.app_stores)
}
