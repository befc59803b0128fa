// The focus keys of the carousel.
export const CAROUSEL_FOCUS_KEY = 'carousel-hero'
export const CAROUSEL_PAGING_FOCUS_KEY = 'carousel-paging'
export const CAROUSEL_ADVANCE_FOCUS_KEY = 'carousel-advance'

export const slideKeySuffix = (index: number) => `-${index}`
export const slideButtonsKey = (index: number) => `hero-slide${slideKeySuffix(index)}`
export const mainButtonKey = (index: number) => `btn-main${slideKeySuffix(index)}`
