// Home seldom has a multirail, so it isn't part of the start.
import { lazyComponent } from '../../app/lazyComponent'

export const Multirail = lazyComponent(() => import('./Multirail'), 'Multirail')
export const MultirailLayout = lazyComponent(() => import('./MultirailLayout'), 'MultirailLayout')
