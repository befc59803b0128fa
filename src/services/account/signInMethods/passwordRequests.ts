import { readResponse, type ServiceResponse } from '../../../base/app/requests/serviceResponse'
import { instanceQuery, postToAppApi } from '../signIn/accountRequests'

/** The service calls a password reset with a code "vanity". */
const postReset = (step: string, body: object): Promise<ServiceResponse> =>
  readResponse(postToAppApi(`/forgot/vanity/${step}?${instanceQuery()}`, body))

export const requestVanityCode = (username: string) => postReset('request', { username })

export const verifyVanityCode = (username: string, code: string) => postReset('verify', { username, code })

export const resetVanityPassword = (username: string, code: string, password: string) =>
  postReset('reset', { username, code, password })

/** Requests a link with which the viewer changes the password. An empty `error` in the response means success. */
export const requestPasswordChange = (username: string): Promise<ServiceResponse> =>
  readResponse(postToAppApi(`/forgot?${instanceQuery()}`, { username }), ({ success, error }) => {
    if (error === '' || success === true) return true
    return error || success === false ? false : undefined
  })
