// The promotions, whose code is loaded together.
export { PromotionsAds } from './PromotionsAds'
export { PromotionsCastoolaAds } from './PromotionsCastoolaAds'
export { PromotionsCastoolaFullscreen } from './PromotionsCastoolaFullscreen'
export { PromotionsMessages } from './PromotionsMessages'
export { PromotionsOta } from './PromotionsOta'
export { PromotionsSubscriberMessages } from './PromotionsSubscriberMessages'
