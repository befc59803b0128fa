import { testSwitch } from './testSwitch'

/** The dialog in which an app store asks for a review. Web pages come from no store. */
export const appStoreReview = testSwitch('storeReview', {
  isAvailable: (): boolean => false,
  request: (): Promise<void> => Promise.reject(new Error('This platform has no app store')),
})
