// The code of the guides is loaded on first use. Televisions preload that of the full guide while the viewer is
// inactive.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const TVGuide_Horizontal = lazyComponent(() => import('./TVGuide_Horizontal'), 'TVGuide_Horizontal')
export const TVGuide_Compact = lazyComponent(() => import('./TVGuide_Compact'), 'TVGuide_Compact')
