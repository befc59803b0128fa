// Asks regular viewers to review the application in its store.
import { serviceTimeMs } from '../../base/app/clocks/serviceClock'
import { retrieveJson, storeJson } from '../../base/app/stores/jsonStorage'
import { profileStore } from '../../base/app/stores/profileStore'
import { appStoreReview } from '../../base/host/appStoreReview'

const KEY = 'next_review_after'
const AFTER_FIRST_VISIT_DAYS = 3
const AFTER_REVIEW_DAYS = 15
/** The time between the opening of Home and the question. */
const DELAY_MS = 2000

const isRegularViewer = () => Object.values(profileStore.getState().currentProfile.watchings ?? {}).flat().length > 1

const nextReviewIn = (days: number, now: Date) => storeJson(KEY, { date: new Date(now).setDate(now.getDate() + days) })

export async function askForReview(): Promise<void> {
  const now = new Date(serviceTimeMs())
  const next = await retrieveJson<{ date: number }>(KEY)
  if (!next) return nextReviewIn(AFTER_FIRST_VISIT_DAYS, now)
  if (!(next.date <= now.getTime()) || !isRegularViewer() || !appStoreReview.isAvailable()) return
  await new Promise(resolve => setTimeout(resolve, DELAY_MS))
  await appStoreReview.request().then(
    () => nextReviewIn(AFTER_REVIEW_DAYS, now),
    () => {},
  )
}
