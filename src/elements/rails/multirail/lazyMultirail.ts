// The multirail, whose code is loaded separately.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const Multirail = lazyComponent(() => import('./Multirail'), 'Multirail')
export const MultirailLayout = lazyComponent(() => import('./MultirailLayout'), 'MultirailLayout')
