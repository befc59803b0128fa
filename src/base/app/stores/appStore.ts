// State for the whole application, such as the operator's descriptor and the viewer's language.

import { coerceDescriptor } from '../../schemas/coerceDescriptor'
import type { AppDescriptor } from '../../schemas/descriptor'
import { unknownElements } from '../../schemas/descriptor/unknownElements'
import type { ProductFile } from '../../schemas/product'
import { warnOperator } from '../deployment/warnOperator'
import { createStore } from './createStore'

export type FaqCategory = {
  category: string
  items: { question: string; answer: string; order?: number }[]
}

export type AppState = {
  application: AppDescriptor
  /** The descriptor's menus before they are filtered for the viewer. */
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
  faqCache: { language: string | null; categories: FaqCategory[] | null }
  /** Installs a descriptor, which needn't be valid: its fields are checked and converted first. */
  setApplication(descriptor: object): void
}

/** The languages if no descriptor has any. */
const DEFAULT_LANGUAGES = [{ name: 'English', code: 'en' }]

let applyOverrides = (descriptor: AppDescriptor): AppDescriptor => descriptor

/** Changes the descriptors that are installed later. */
export function overrideDescriptors(change: typeof applyOverrides): void {
  applyOverrides = change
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
    for (const mistake of unknownElements(received)) warnOperator(mistake)
    const descriptor = coerceDescriptor(applyOverrides(received))
    const theme = descriptor.theme
    const images = { ...theme?.images, radius: theme?.images?.radius ?? 0 }
    const languagesWithName = descriptor.settings?.languages?.filter(({ name }) => name)
    // A descriptor without languages keeps those of the previous one.
    const languages = languagesWithName?.length
      ? languagesWithName
      : (get().application.settings?.languages ?? DEFAULT_LANGUAGES)
    set({
      application: { ...descriptor, settings: { ...descriptor.settings, languages }, theme: { ...theme, images } },
      originalMenus: descriptor.menus ?? [],
    })
  },
}))

export const useAppStore = appStore
