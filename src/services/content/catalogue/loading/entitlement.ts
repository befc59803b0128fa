// Determines which bundles of a content type the viewer's subscription includes, and which could be bought.
import { appStore } from '../../../../base/app/stores/appStore'
import { authStore } from '../../../../base/app/stores/authStore'

type EntitledBundles = { own: string[]; upsell: string[] }

export function ownAndUpsellBundles(key: string): EntitledBundles {
  const { product } = appStore.getState()
  const extras = authStore.getState().user?.extra_products ?? []
  const own = [product?.bundles?.[key], ...extras.map(extra => extra.product?.items?.bundles?.[key])]
  const upsell = product?.upsell_bundles?.[key] ?? product?.upsell_bundles?.[`${key}Upsell`]
  return { own: distinct(own), upsell: distinct([upsell]) }
}

const distinct = (lists: (string[] | undefined)[]) => [...new Set(lists.flatMap(ids => ids ?? []))]

/** The returned function says whether the same account is still signed in. */
export function createSessionGuard(): () => boolean {
  const viewer = () => authStore.getState().user?.username
  const atStart = viewer()
  return () => viewer() === atStart
}

let loadCount = 0
const lastWritten = new Map<unknown, number>()

/**
 * Creates the guard of a load that writes to `target`. The load is outdated if the account has changed, or if a load
 * that began later has already written there.
 */
export function createLoadGuard(target: unknown) {
  const isSameSession = createSessionGuard()
  const thisLoad = ++loadCount
  return {
    isOutdated: () => !isSameSession() || (lastWritten.get(target) ?? 0) > thisLoad,
    noteWritten: () => void lastWritten.set(target, thisLoad),
  }
}
