import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const TVGuide_Horizontal = lazyComponent(() => import('./TVGuide_Horizontal'), 'TVGuide_Horizontal')
export const TVGuide_Compact = lazyComponent(() => import('./TVGuide_Compact'), 'TVGuide_Compact')
