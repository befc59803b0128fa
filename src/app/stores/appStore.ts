// What the deployment is: descriptor, cart, product, language and place of the viewer.

import { coerceDescriptor } from '../../schemas/coerceDescriptor'
import type { AppDescriptor } from '../../schemas/descriptor'
import type { ProductFile } from '../../schemas/product'
import { createStore } from './createStore'

export type FaqCategory = {
  category: string
  items: { question: string; answer: string; order?: number }[]
}

export type AppState = {
  application: AppDescriptor
  /** The menus as received; those of `application` may since have been filtered for the viewer. */
  originalMenus: NonNullable<AppDescriptor['menus']>
  cart: Record<string, unknown>
  product: ProductFile | null
  selectedLanguage: string
  selectedLanguageCode: string
  isNavigationReady: boolean
  city: string
  country: string
  countryIso2: string
  latitude: string
  longitude: string
  iso2: string
  /** `categories` is null after a failed load. */
  faqCache: { language: string | null; categories: FaqCategory[] | null }
  /** Takes a descriptor as received. */
  setApplication(descriptor: object): void
}

/** What is offered where no descriptor names a language. */
const OWN_LANGUAGES = [{ name: 'English', code: 'en' }]

let changed = (descriptor: AppDescriptor): AppDescriptor => descriptor

/** Every descriptor that is installed from now on gets these changes of a tester. */
export function overrideDescriptors(change: typeof changed): void {
  changed = change
}

export const appStore = createStore<AppState>((set, get) => ({
  application: {},
  originalMenus: [],
  cart: {},
  product: null,
  selectedLanguage: 'English',
  selectedLanguageCode: 'en',
  isNavigationReady: false,
  city: '',
  country: '',
  countryIso2: '',
  latitude: '',
  longitude: '',
  iso2: '',
  faqCache: { language: null, categories: null },

  setApplication: received => {
    const descriptor = changed(coerceDescriptor(received))
    const theme = descriptor.theme
    const images = { ...theme?.images, radius: theme?.images?.radius ?? 0 }
    const named = descriptor.settings?.languages?.filter(({ name }) => name)
    // A service that names none speaks those of the deployment.
    const languages = named?.length ? named : (get().application.settings?.languages ?? OWN_LANGUAGES)
    set({
      application: { ...descriptor, settings: { ...descriptor.settings, languages }, theme: { ...theme, images } },
      originalMenus: descriptor.menus ?? [],
    })
  },
}))

export const useAppStore = appStore
