// Changes channels step by step or by number.
import { createAgeRatingFilter } from '../../../base/app/items/ageRating'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { findCurrentChannelProgram } from '../../../services/content/guide/channelProgram'
import { findChannelSiblings } from '../../../services/content/playback/channelList'
import { closedGateOf } from '../../../services/player/titles/gates'
import { neighbourOf, type Step } from '../../../services/player/titles/neighbours'
import { streamWithoutAds } from '../../../services/player/titles/titleStream'
import { type PlayableUnit, withRefreshedItem } from '../../../services/player/titles/videoTitle'
import type { Session } from './session'
import { switchTitleBehindPanel } from './switchTitle'

const ZAP_DEBOUNCE_MS = 1000
/** Channels that the viewer skips within this time aren't preloaded. */
const PRELOAD_DEBOUNCE_MS = 150
const DIGITS_TIMEOUT_MS = 2000
const MAX_DIGITS = 5

export function zap(session: Session, step: Step): void {
  const { store } = session
  const zapperIndex = (store.getState().zapperIndex ?? 0) + step
  session.controls.hideControls()
  session.timer('digits')
  store.setState({ zapperIndex, osdNumber: undefined, panel: undefined })

  const shown = neighbourOf('Channels', zapperIndex)
  const isOther = shown && shown.unit._id !== store.getState().title?.item._id
  session.timer('preload', PRELOAD_DEBOUNCE_MS, () => isOther && void preload(session, shown.unit as ContentItem))
  session.timer('zap', ZAP_DEBOUNCE_MS, () => {
    // After the switch, the new channel has the offset 0.
    store.setState({ zapperIndex: isOther ? 0 : undefined })
    if (!isOther) return
    session.timer('zap', ZAP_DEBOUNCE_MS, () => store.setState({ zapperIndex: undefined }))
    switchTitleBehindPanel(session, shown.choose)
  })
}

async function preload(session: Session, item: ContentItem): Promise<void> {
  const program = findCurrentChannelProgram(item).program ?? undefined
  const title = withRefreshedItem({ type: 'Channels', item, unit: item as PlayableUnit, program })
  if (closedGateOf(title, session.unlockedLevel)) return
  const stream = await streamWithoutAds(title).catch(() => undefined)
  if (stream) session.playerHandle.current?.preload(stream)
}

export function typeDigit(session: Session, digit: string): void {
  const { store } = session
  const osdNumber = Number(`${store.getState().osdNumber ?? ''}${digit}`.slice(-MAX_DIGITS))
  session.controls.hideControls()
  session.timer('zap')
  store.setState({ osdNumber, zapperIndex: undefined, panel: undefined })
  session.timer('digits', DIGITS_TIMEOUT_MS, () => {
    store.setState({ osdNumber: undefined })
    const channels = getContentAdapter('Channels')
    const isForThisAge = createAgeRatingFilter()
    // Leaves out channels that the operator has removed, which the list may still contain.
    const item = [...channels.getFlatList().values()].find(
      each =>
        each.number &&
        Number(each.number) === osdNumber &&
        isForThisAge(each) &&
        findChannelSiblings(each._id) !== undefined,
    )
    const listPosition = item && item._id !== store.getState().title?.item._id && findChannelSiblings(item._id)
    if (listPosition) switchTitleBehindPanel(session, () => channels.setNavState({ item, ...listPosition }))
  })
}
