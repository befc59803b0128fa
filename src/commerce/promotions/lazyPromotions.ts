// The promotions, loaded on first use: they stand far down on a page, or on few of them.
import { lazyComponent } from '../../app/lazyCode/lazyComponent'

const load = () => import('./promotionElements')

export const PromotionsAds = lazyComponent(load, 'PromotionsAds')
export const PromotionsCastoolaAds = lazyComponent(load, 'PromotionsCastoolaAds')
export const PromotionsCastoolaFullscreen = lazyComponent(load, 'PromotionsCastoolaFullscreen')
export const PromotionsMessages = lazyComponent(load, 'PromotionsMessages')
export const PromotionsOta = lazyComponent(load, 'PromotionsOta')
export const PromotionsSubscriberMessages = lazyComponent(load, 'PromotionsSubscriberMessages')
