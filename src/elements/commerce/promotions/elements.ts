// The code of all promotions is loaded as a single script.
export { PromotionsAds } from './PromotionsAds'
export { PromotionsCastoolaAds } from './PromotionsCastoolaAds'
export { PromotionsCastoolaFullscreen } from './PromotionsCastoolaFullscreen'
export { PromotionsMessages } from './PromotionsMessages'
export { PromotionsOta } from './PromotionsOta'
export { PromotionsSubscriberMessages } from './PromotionsSubscriberMessages'
