// Parts of screens that aren't built yet: they draw nothing. Whoever builds one takes it out of here.
import type { ComponentType } from 'react'

const drawNothing = new WeakSet<object>()

// biome-ignore lint/suspicious/noExplicitAny: each has props of its own
function notBuilt(): ComponentType<any> {
  const component = () => null
  drawNothing.add(component)
  return component
}

export const isBuilt = (component: object): boolean => !drawNothing.has(component)

export const PlaylistsGrid = notBuilt()

export const PromotionsAds = notBuilt()
export const PromotionsCastoolaAds = notBuilt()
export const PromotionsCastoolaFullscreen = notBuilt()
export const PromotionsMessages = notBuilt()
export const PromotionsOta = notBuilt()
export const PromotionsSubscriberMessages = notBuilt()

export const DvrProgress = notBuilt()
export const Torlix = notBuilt()

/** Reads the catalogue again when it is old, and signs out a device that was removed. */
export const Reload = notBuilt()
/** Lets a television in the same network sign in with this device's account. */
export const UdpLoginRequest = notBuilt()
