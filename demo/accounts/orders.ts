// What a viewer orders: rentals, purchases and recordings.

import { audio, channels, films, series, type TitleRecord } from '../catalogue/records'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { json } from '../http'
import { accountExists, balanceOf } from './accounts'
import { readJsonBody } from './readJsonBody'
import { creditsSpent, spendCredits } from './wallet'

const SOLD = new Map<unknown, TitleRecord[]>([
  ['Movie', films],
  ['Series', series],
  ['Channel', channels],
  ['Recordings', channels],
  ['Album', audio.albums],
  ['Podcast', audio.podcasts],
  ['Audiobook', audio.audiobooks],
  ['playlist', audio.playlists],
])

const isForThisService = ({ query }: DemoRequest) =>
  query.get('client') === 'Demo' && query.get('deployment') === 'Main'

// Like the real services it charges as often as it is asked: not asking twice is the application's business.
async function sell(call: DemoRequest, kind?: string): Promise<DemoResponse> {
  const { username, currency, content_id, content_type } = await readJsonBody(call)
  const account = String(username)
  const title = SOLD.get(content_type)?.find(({ id }) => id === content_id)
  const price = currency === 'EUR' && isForThisService(call) && title?.price?.[kind === 'rent' ? 0 : 1]
  const balance = balanceOf(account, creditsSpent(call.dataFolder, account))
  if (!price || !accountExists(call.dataFolder, account)) return json({ success: false, reason: 'ppv_refused' })
  if (balance < price) return json({ success: false, reason: 'not_enough_credits' })
  spendCredits(call.dataFolder, account, price)
  return json({ success: true, reason: 'ppv_success' })
}

// Every programme can be had from the channel's archive, so there is nothing to keep.
async function record(call: DemoRequest): Promise<DemoResponse> {
  const { channel, program } = await readJsonBody(call)
  return json({ success: isForThisService(call) && Boolean(channel) && Boolean(program) })
}

export const orderRoutes: DemoRoute[] = [
  { method: 'POST', path: /^\/api\/v1\/payperview\/(rent|purchase)$/, answer: sell },
  { method: 'POST', path: /^\/api\/v1\/recording\/add$/, answer: record },
]
