import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

const load = () => import('./elements')

export const PromotionsAds = lazyComponent(load, 'PromotionsAds')
export const PromotionsCastoolaAds = lazyComponent(load, 'PromotionsCastoolaAds')
export const PromotionsCastoolaFullscreen = lazyComponent(load, 'PromotionsCastoolaFullscreen')
export const PromotionsMessages = lazyComponent(load, 'PromotionsMessages')
export const PromotionsOta = lazyComponent(load, 'PromotionsOta')
export const PromotionsSubscriberMessages = lazyComponent(load, 'PromotionsSubscriberMessages')
