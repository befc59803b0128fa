// Loads the code of the sign-in form separately.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const LoginForm = lazyComponent(() => import('./LoginForm'), 'LoginForm')
