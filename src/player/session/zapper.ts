// Changing channels by the arrows and by number. Only the channel on which the viewer comes to rest is played.
import { createAgeRatingFilter } from '../../app/items/ageRating'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { findCurrentChannelProgram } from '../../content/guide/channelProgram'
import { findChannelPosition } from '../../content/playback/channelList'
import type { ContentItem } from '../../schemas/contentItem'
import { gateOf } from '../service/titles/gates'
import { neighbourOf, type Step } from '../service/titles/neighbours'
import { streamWithoutAds } from '../service/titles/titleStream'
import { type PlayableUnit, withRefreshedItem } from '../service/titles/videoTitle'
import type { Session } from './session'
import { switchTitleBehindPanel } from './switchTitle'

const SETTLE_MS = 1000
/** Longer than the time between two repeats of a held key. */
const PRELOAD_MS = 150
const DIGITS_MS = 2000
const MOST_DIGITS = 5

export function zap(session: Session, step: Step): void {
  const { store } = session
  const zapperIndex = (store.getState().zapperIndex ?? 0) + step
  session.controls.hideControls()
  session.timer('digits')
  store.setState({ zapperIndex, osdNumber: undefined, panel: undefined })

  const shown = neighbourOf('Channels', zapperIndex)
  const isOther = shown && shown.unit._id !== store.getState().title?.item._id
  session.timer('preload', PRELOAD_MS, () => isOther && void preload(session, shown.unit as ContentItem))
  session.timer('zap', SETTLE_MS, () => {
    // The card stays over the new start for a moment.
    store.setState({ zapperIndex: isOther ? 0 : undefined })
    if (!isOther) return
    session.timer('zap', SETTLE_MS, () => store.setState({ zapperIndex: undefined }))
    switchTitleBehindPanel(session, shown.choose)
  })
}

async function preload(session: Session, item: ContentItem): Promise<void> {
  const program = findCurrentChannelProgram(item).program ?? undefined
  const title = withRefreshedItem({ type: 'Channels', item, unit: item as PlayableUnit, program })
  if (gateOf(title, session.openedLevel)) return
  const stream = await streamWithoutAds(title).catch(() => undefined)
  if (stream) session.playerHandle.current?.preload(stream)
}

export function typeDigit(session: Session, digit: string): void {
  const { store } = session
  const osdNumber = Number(`${store.getState().osdNumber ?? ''}${digit}`.slice(-MOST_DIGITS))
  session.controls.hideControls()
  session.timer('zap')
  store.setState({ osdNumber, zapperIndex: undefined, panel: undefined })
  session.timer('digits', DIGITS_MS, () => {
    store.setState({ osdNumber: undefined })
    const channels = getContentAdapter('Channels')
    const isForThisAge = createAgeRatingFilter()
    // One that has left the line-up since the start is still known, and another may have its number now.
    const item = [...channels.getFlatList().values()].find(
      each =>
        each.number &&
        Number(each.number) === osdNumber &&
        isForThisAge(each) &&
        findChannelPosition(each._id) !== undefined,
    )
    const place = item && item._id !== store.getState().title?.item._id && findChannelPosition(item._id)
    if (place) switchTitleBehindPanel(session, () => channels.setNavState({ item, ...place }))
  })
}
