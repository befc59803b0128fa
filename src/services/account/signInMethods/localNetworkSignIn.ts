// Lets a television get the account of a phone or tablet in the same network. The password is sent unencrypted.
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { localNetwork } from '../../../base/host/localNetwork'
import { asText, isPlainObject, type PlainObject } from '../../../base/schemas/values'
import { accountToShare } from './guestAccount'
import type { SignInData } from './pairing'

const PORT = 8887
const FIRST_REQUEST_MS = 1000
const REQUEST_EVERY_MS = 10_000
const REQUESTS_END_MS = 600_000

function parseAddress(address: string): number[] | undefined {
  const parts = address.split('.')
  const isValid = parts.length === 4 && parts.every(part => /^\d{1,3}$/.test(part) && Number(part) <= 255)
  return isValid ? parts.map(Number) : undefined
}

const subnetOf = (address: string) => parseAddress(address)?.slice(0, 3).join('.')

/**
 * The addresses that a request is sent to: some routers drop the general broadcast, but forward that of their own
 * subnet.
 */
export function broadcastTargets(ownAddress: string, gateway: string): string[] {
  const subnets = [gateway === '0.0.0.0' ? undefined : subnetOf(gateway), subnetOf(ownAddress)]
  return [...new Set(['255.255.255.255', ...subnets.flatMap(subnet => (subnet ? `${subnet}.255` : []))])]
}

export function isPrivateAddress(address: string): boolean {
  const [first, second = 0] = parseAddress(address) ?? []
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

/** Repeats the request until a phone responds, for ten minutes at most. Returns the function that stops it. */
export function requestAccountFromPhones(onAccount: (data: SignInData) => void): () => void {
  const network = localNetwork()
  if (!network) return () => {}
  const { address, gateway } = network
  let isRequesting = false

  const socket = network.open(PORT, (text, sender) => {
    const { type, userid, pass, appid } = readMessage(text)
    const appId = asText(appid) ?? ''
    if (!isRequesting || type !== 'login' || !isOwnService(appId)) return
    // Ignores responses from other subnets, which could sign this device in to a stranger's account.
    if (!userid || subnetOf(sender) !== subnetOf(address)) return
    stop()
    onAccount({ userId: String(userid), pass: asText(pass) ?? '', appId })
  })
  const request = JSON.stringify({ type: 'authentication', ipaddress: address })
  const targets = broadcastTargets(address, gateway)
  const sendRequest = () => {
    isRequesting = true
    for (const target of targets) socket.send(request, target)
  }
  const first = setTimeout(sendRequest, FIRST_REQUEST_MS)
  const repeated = setInterval(sendRequest, REQUEST_EVERY_MS)
  const end = setTimeout(stop, REQUESTS_END_MS)

  function stop(): void {
    isRequesting = false
    clearTimeout(first)
    clearInterval(repeated)
    clearTimeout(end)
    socket.close()
  }
  return stop
}

/** `allow` sends this device's account to the television at `address`. */
export type TelevisionRequest = { address: string; allow: () => void }

/**
 * Calls `onRequest` for a television's valid request if this device has an account to share. Returns a function that
 * stops the listening.
 */
export function listenForTelevisions(onRequest: (request: TelevisionRequest) => void): () => void {
  const network = localNetwork()
  const socket = network?.open(PORT, (text, sender) => {
    const { type, ipaddress } = readMessage(text)
    // The password must only be sent to the device that has requested it, and only to a private address.
    if (type !== 'authentication' || ipaddress !== sender || !isPrivateAddress(sender)) return
    if (!accountToShare().userId) return
    const allow = () => {
      const { userId: userid, pass, appId: appid } = authStore.getState()
      // Opens another socket, because the one that listens may be closed by the time the viewer agrees.
      const replySocket = network?.open(PORT, () => {})
      replySocket?.send(JSON.stringify({ type: 'login', userid, pass, appid }), sender)
      replySocket?.close()
    }
    onRequest({ address: sender, allow })
  })
  return () => socket?.close()
}
