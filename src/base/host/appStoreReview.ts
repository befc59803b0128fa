import { testSwitch } from './testSwitch'

/** The dialog in which an app store asks for a review, which a web page can't open. */
export const appStoreReview = testSwitch('storeReview', {
  isAvailable: (): boolean => false,
  request: (): Promise<void> => Promise.reject(new Error('This platform has no app store')),
})
