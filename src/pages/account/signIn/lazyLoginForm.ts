// Loads the sign-in form separately, because an automatic sign-in doesn't need it.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const LoginForm = lazyComponent(() => import('./LoginForm'), 'LoginForm')
