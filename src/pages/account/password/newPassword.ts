const FORGOT_PASSWORD_MIN_LENGTH = 4
export const FORGOT_PASSWORD_MAX_LENGTH = 64

export const truncatePassword = (typed: string): string => typed.trimStart().slice(0, FORGOT_PASSWORD_MAX_LENGTH)

/** Returns the text key of the error, if there is one. */
export function validate(password: string, confirmation: string): string | undefined {
  if (!password || !confirmation) return 'forgot_vanity_error_password_mismatch'
  if (password.length < FORGOT_PASSWORD_MIN_LENGTH) return 'forgot_vanity_error_password_too_short'
  return password === confirmation ? undefined : 'forgot_vanity_error_password_mismatch'
}
