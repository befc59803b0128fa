// Most starts sign in by themselves and never show the form.
import { lazyComponent } from '../../app/lazyComponent'

export const LoginForm = lazyComponent(() => import('./LoginForm'), 'LoginForm')
