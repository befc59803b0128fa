// The sign-in form, loaded on first use: most starts sign in by themselves.
import { lazyComponent } from '../../app/lazyCode/lazyComponent'

export const LoginForm = lazyComponent(() => import('./LoginForm'), 'LoginForm')
