// All promotions in one script: a page that has one often has others.
export { PromotionsAds } from './PromotionsAds'
export { PromotionsCastoolaAds } from './PromotionsCastoolaAds'
export { PromotionsCastoolaFullscreen } from './PromotionsCastoolaFullscreen'
export { PromotionsMessages } from './PromotionsMessages'
export { PromotionsOta } from './PromotionsOta'
export { PromotionsSubscriberMessages } from './PromotionsSubscriberMessages'
