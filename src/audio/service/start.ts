// The start of a unit: its gates, its name, its stream. The one before falls silent as soon as the new one is named.
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { mustPayFor } from '../../commerce/service/entitlements'
import { closedGate } from '../../commerce/service/gateOrder'
import { refreshFromCatalogue } from '../../content/catalogue/catalogueItems'
import { consumeParentalApproval } from '../../player/service/parentalApproval'
import { audioStore } from './audioStore'
import type { AudioContentState, AudioPlayerType } from './audioTypes'
import { kindOf } from './kinds'
import { extendParentalUnlock, needsParentalCode } from './parentalUnlock'
import { emitPosition, load, unload } from './playback'
import { beginPlayingUnit, playingUnit } from './playingUnit'
import { startPositionOf } from './progress'
import { requestParentalUnlock } from './transport'

/** Whether the subscription and the payments cover it. If not, the offer opens, and `onBought` follows a purchase. */
export function checkEntitlement({ item: given }: AudioContentState, onBought: () => void): boolean {
  if (!given) return true
  const item = refreshFromCatalogue(given._contentType, given)
  const closed = closedGate('audioService', { upsell: () => Boolean(item.upsell), payment: () => mustPayFor(item) })
  if (closed === 'upsell') audioStore.setState({ gate: { kind: 'upsell' } })
  if (closed === 'payment') audioStore.setState({ gate: { kind: 'purchase', item, type: item._contentType, onBought } })
  return closed === undefined
}

/**
 * Pages and tiles show what plays, and a player that is drawn anew finds it. The category and the list around it stay:
 * the viewer may be browsing others meanwhile.
 */
function tellAdapter(type: AudioPlayerType, state: AudioContentState): void {
  const { contentType } = kindOf(type, state)
  if (!hasContentAdapter(contentType)) return
  const { item, subItem, subItemIndex } = state
  getContentAdapter(contentType).setNavState(type === 'Radio' ? { item } : { item, subItem, subItemIndex })
}

/** `state` has its queue, which stands at its unit. */
export async function startUnit(type: AudioPlayerType, state: AudioContentState, paused = false): Promise<void> {
  const item = state.item && refreshFromCatalogue(state.item._contentType, state.item)
  const before = playingUnit()
  const held = audioStore.getState()
  extendParentalUnlock(item && consumeParentalApproval(item._id) ? item : undefined)
  const isParentalLocked = Boolean(item && needsParentalCode(item))
  const unit = beginPlayingUnit(type, state, startPositionOf(type, state))
  tellAdapter(type, state)
  audioStore.setState({
    type,
    contentState: state,
    duration: 0,
    paused: paused || isParentalLocked,
    desiredPlaybackRate: kindOf(type, state).isSpoken ? held.desiredPlaybackRate : 1,
    isParentalLocked,
    // The code was asked for what played before.
    gate: held.gate?.kind === 'code' && !isParentalLocked ? undefined : held.gate,
  })
  emitPosition()
  if (!isParentalLocked) return load(unit)

  unit.phase = 'locked'
  unload()
  // Who has closed the dialog isn't asked again at each song.
  if (before?.phase !== 'locked' || before.state.item?._id !== item?._id) requestParentalUnlock()
}
