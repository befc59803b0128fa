// The account pages whose code is loaded together, by route.
import { ScreenNames } from '../../base/app/routes/screenNames'
import type { ScreenComponent } from '../../base/app/routes/screenRegistry'
import { Code } from './connect/Code'
import { Connect } from './connect/Connect'
import { LoginCode } from './connect/LoginCode'
import { Anonymous } from './guest/Anonymous'
import { Onboarding } from './onboarding/Onboarding'
import { Change } from './password/Change'
import { Forgot } from './password/Forgot'
import { Forgot_Code } from './password/ForgotCode'
import { Forgot_NewPassword } from './password/ForgotNewPassword'
import { Forgot_Success } from './password/ForgotSuccess'
import { GetStarted } from './registration/GetStarted'
import { Register } from './registration/Register'
import { Services } from './serviceChoice/Services'

export const ACCOUNT_PAGES: Readonly<Record<string, ScreenComponent>> = {
  [ScreenNames.Onboarding]: Onboarding,
  [ScreenNames.Services]: Services,
  [ScreenNames.Anonymous]: Anonymous,
  [ScreenNames.Connect]: Connect,
  [ScreenNames.LoginCode]: LoginCode,
  [ScreenNames.LoginForConnect]: LoginCode,
  [ScreenNames.Code]: Code,
  [ScreenNames.Register]: Register,
  [ScreenNames.GetStarted]: GetStarted,
  [ScreenNames.Change]: Change,
  [ScreenNames.Forgot]: Forgot,
  [ScreenNames.Forgot_Code]: Forgot_Code,
  [ScreenNames.Forgot_NewPassword]: Forgot_NewPassword,
  [ScreenNames.Forgot_Success]: Forgot_Success,
}
