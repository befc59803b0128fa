// The guides' code is fetched on first use, or ahead while the viewer rests.
import { lazyComponent } from '../../app/lazyCode/lazyComponent'

export const TVGuide_Horizontal = lazyComponent(() => import('./TVGuide_Horizontal'), 'TVGuide_Horizontal')
export const TVGuide_Compact = lazyComponent(() => import('./TVGuide_Compact'), 'TVGuide_Compact')
