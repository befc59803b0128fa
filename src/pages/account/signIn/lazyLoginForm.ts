// Loads the sign-in form on first use, because most starts sign in automatically.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const LoginForm = lazyComponent(() => import('./LoginForm'), 'LoginForm')
