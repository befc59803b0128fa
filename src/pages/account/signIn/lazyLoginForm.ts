// The sign-in form in a script of its own, because most starts sign in automatically.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const LoginForm = lazyComponent(() => import('./LoginForm'), 'LoginForm')
