// The multirail, loaded on first use: Home seldom has one.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const Multirail = lazyComponent(() => import('./Multirail'), 'Multirail')
export const MultirailLayout = lazyComponent(() => import('./MultirailLayout'), 'MultirailLayout')
