// Handles a viewer's orders: rentals, purchases and recordings.

import { audio, channels, films, series, type TitleRecord } from '../catalogue/records'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { json } from '../http'
import { accountExists, balanceOf } from './accounts'
import { readJsonBody } from './readJsonBody'
import { creditsSpent, spendCredits } from './wallet'

/**
 * The keys are `unknown` so that a value from the request's body can be looked up without a check
 * of its type: anything that isn't a key finds no list. They are case-sensitive. A recording is
 * sold by the id and price of its channel.
 */
const TITLES_FOR_SALE = new Map<unknown, TitleRecord[]>([
  ['Movie', films],
  ['Series', series],
  ['Channel', channels],
  ['Recordings', channels],
  ['Album', audio.albums],
  ['Podcast', audio.podcasts],
  ['Audiobook', audio.audiobooks],
  ['playlist', audio.playlists],
])

/**
 * Both values come from the address, not from the body, also for POST requests.
 */
const isForThisService = ({ query }: DemoRequest) =>
  query.get('client') === 'Demo' && query.get('deployment') === 'Main'

// Charges for repeated requests too, so the application has to prevent duplicate orders.
async function sell(request: DemoRequest, kind?: string): Promise<DemoResponse> {
  // `kind` is the part of the path that the route captures, either rent or purchase.
  const { username, currency, content_id, content_type } = await readJsonBody(request)
  const account = String(username)
  const title = TITLES_FOR_SALE.get(content_type)?.find(({ id }) => id === content_id)
  // The first price is for renting and the second for buying: with [3, 9], a rental costs 3.
  // Another currency, an unknown title or a missing price leaves a falsy value, which is refused
  // below, as is a price of 0.
  const price = currency === 'EUR' && isForThisService(request) && title?.price?.[kind === 'rent' ? 0 : 1]
  const balance = balanceOf(account, creditsSpent(request.dataFolder, account))
  if (!price || !accountExists(request.dataFolder, account)) return json({ success: false, reason: 'ppv_refused' })
  // A balance equal to the price is enough. Nothing is awaited between reading the balance and
  // spending, so another order can't come in between.
  if (balance < price) return json({ success: false, reason: 'not_enough_credits' })
  spendCredits(request.dataFolder, account, price)
  return json({ success: true, reason: 'ppv_success' })
}

// Stores nothing, because recordings play through catch-up.
async function record(request: DemoRequest): Promise<DemoResponse> {
  // Success only means that the request named a channel and a programme.
  const { channel, program } = await readJsonBody(request)
  return json({ success: isForThisService(request) && Boolean(channel) && Boolean(program) })
}

export const orderRoutes: DemoRoute[] = [
  { method: 'POST', path: /^\/api\/v1\/payperview\/(rent|purchase)$/, respond: sell },
  { method: 'POST', path: /^\/api\/v1\/recording\/add$/, respond: record },
]
