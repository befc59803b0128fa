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

export const PromotionsAds = notBuilt()
export const PromotionsCastoolaAds = notBuilt()
export const PromotionsCastoolaFullscreen = notBuilt()
export const PromotionsMessages = notBuilt()
export const PromotionsOta = notBuilt()
export const PromotionsSubscriberMessages = notBuilt()
