// How a television gets an account from a phone in the same home. It asks everybody in the local network; a phone that
// is signed in asks its owner, and answers with the account. Both messages are plain text, as older devices expect.
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'
import { localNetwork } from '../../../host/localNetwork'
import { asText, isPlainObject, type PlainObject } from '../../../schemas/values'
import { accountToShare } from './guestAccount'
import type { SignInData } from './pairing'

const PORT = 8887
const FIRST_REQUEST_MS = 1000
const REQUEST_EVERY_MS = 10_000
const REQUESTS_END_MS = 600_000

function partsOf(address: string): number[] | undefined {
  const parts = address.split('.')
  const isValid = parts.length === 4 && parts.every(part => /^\d{1,3}$/.test(part) && Number(part) <= 255)
  return isValid ? parts.map(Number) : undefined
}

const neighbourhood = (address: string) => partsOf(address)?.slice(0, 3).join('.')

/** Whom a request goes to: everybody, also where a router passes on only what is meant for its own part. */
export function broadcastTargets(own: string, gateway: string): string[] {
  const parts = [gateway === '0.0.0.0' ? undefined : neighbourhood(gateway), neighbourhood(own)]
  return [...new Set(['255.255.255.255', ...parts.flatMap(part => (part ? `${part}.255` : []))])]
}

export function isPrivateAddress(address: string): boolean {
  const [first, second = 0] = partsOf(address) ?? []
  if (first === 10) return true
  if (first === 172) return second >= 16 && second <= 31
  return (first === 192 && second === 168) || (first === 169 && second === 254)
}

function readMessage(text: string): PlainObject {
  try {
    const message: unknown = JSON.parse(text)
    return isPlainObject(message) ? message : {}
  } catch {
    return {}
  }
}

function isOwnService(appId: string): boolean {
  const { branding, settings } = appStore.getState().application
  return !appId || appId === branding?.appid || Boolean(settings?.nested_apps?.some(({ appid }) => appid === appId))
}

/** Asks again and again, and takes the first answer of a phone. Gives the function that ends it. */
export function requestAccountFromPhones(onAnswer: (data: SignInData) => void): () => void {
  const network = localNetwork()
  if (!network) return () => {}
  const { address, gateway } = network
  let isAsking = false

  const socket = network.open(PORT, (text, sender) => {
    const { type, userid, pass, appid } = readMessage(text)
    const appId = asText(appid) ?? ''
    if (!isAsking || type !== 'login' || !isOwnService(appId)) return
    // An answer from elsewhere could sign this device in to an account that a stranger watches.
    if (!userid || neighbourhood(sender) !== neighbourhood(address)) return
    stop()
    onAnswer({ userId: String(userid), pass: asText(pass) ?? '', appId })
  })
  const request = JSON.stringify({ type: 'authentication', ipaddress: address })
  const targets = broadcastTargets(address, gateway)
  const ask = () => {
    isAsking = true
    for (const target of targets) socket.send(request, target)
  }
  const first = setTimeout(ask, FIRST_REQUEST_MS)
  const repeated = setInterval(ask, REQUEST_EVERY_MS)
  const end = setTimeout(stop, REQUESTS_END_MS)

  function stop(): void {
    isAsking = false
    clearTimeout(first)
    clearInterval(repeated)
    clearTimeout(end)
    socket.close()
  }
  return stop
}

/** `allow` gives the television at this address this device's account. */
export type TelevisionRequest = { address: string; allow: () => void }

/** Tells of each television that asks. */
export function listenForTelevisions(onRequest: (request: TelevisionRequest) => void): () => void {
  const network = localNetwork()
  const socket = network?.open(PORT, (text, sender) => {
    const { type, ipaddress } = readMessage(text)
    // The password goes only to who has asked, and never out of the home.
    if (type !== 'authentication' || ipaddress !== sender || !isPrivateAddress(sender)) return
    if (!accountToShare().userId) return
    const allow = () => {
      const { userId: userid, pass, appId: appid } = authStore.getState()
      // The one that listens may be closed by the time that the viewer answers.
      const answer = network?.open(PORT, () => {})
      answer?.send(JSON.stringify({ type: 'login', userid, pass, appid }), sender)
      answer?.close()
    }
    onRequest({ address: sender, allow })
  })
  return () => socket?.close()
}
