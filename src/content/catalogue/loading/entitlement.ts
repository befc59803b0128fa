// Which bundles of a kind the viewer's subscription holds, and which could be bought.
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'

type EntitledBundles = { own: string[]; upsell: string[] }

export function entitledBundles(key: string): EntitledBundles {
  const { product } = appStore.getState()
  const extras = authStore.getState().user?.extra_products ?? []
  const own = [product?.bundles?.[key], ...extras.map(extra => extra.product?.items?.bundles?.[key])]
  const upsell = product?.upsell_bundles?.[key] ?? product?.upsell_bundles?.[`${key}Upsell`]
  return { own: distinct(own), upsell: distinct([upsell]) }
}

const distinct = (lists: (string[] | undefined)[]) => [...new Set(lists.flatMap(ids => ids ?? []))]

/** What a load must ask before it writes: whoever signed out meanwhile must not leave a catalogue behind. */
export function createSessionGuard(): () => boolean {
  const viewer = () => authStore.getState().user?.username
  const atStart = viewer()
  return () => viewer() === atStart
}

let loads = 0
const lastWritten = new Map<unknown, number>()

/**
 * For a load that writes to `place`. One that began before the last one written, but ends later, knows less than that.
 */
export function createLoadGuard(place: unknown) {
  const isSameSession = createSessionGuard()
  const thisLoad = ++loads
  return {
    isOutdated: () => !isSameSession() || (lastWritten.get(place) ?? 0) > thisLoad,
    noteWritten: () => void lastWritten.set(place, thisLoad),
  }
}
