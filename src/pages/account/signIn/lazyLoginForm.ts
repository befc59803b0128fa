// The sign-in form, loaded on first use: most starts sign in automatically.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const LoginForm = lazyComponent(() => import('./LoginForm'), 'LoginForm')
