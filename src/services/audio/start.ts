// Starts a unit: checks its gates, publishes it to the stores, and loads its stream.
import { getContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import { mustPayFor } from '../commerce/entitlements'
import { findClosedGate } from '../commerce/gateSequence'
import { refreshFromCatalogue } from '../content/catalogue/catalogueItems'
import { consumeParentalApproval } from '../player/parentalApproval'
import { audioStore } from './audioStore'
import { extendParentalUnlock, needsParentalCode } from './parentalUnlock'
import { emitPosition, load, unloadAudio } from './playback'
import { beginPlayingUnit, playingUnit } from './playingUnit'
import { startPositionOf } from './progress'
import { requestParentalUnlock } from './transport'
import { getAudioTypeConfig } from './typeConfig'
import type { AudioContentState, AudioPlayerType } from './types'

/** Opens an offer if the subscription and payments don't cover the item. */
export function passPaymentGates({ item: requested }: AudioContentState, onBought: () => void): boolean {
  if (!requested) return true
  const item = refreshFromCatalogue(requested._contentType, requested)
  const closed = findClosedGate('audioService', {
    upsell: () => Boolean(item.upsell),
    payment: () => mustPayFor(item),
  })
  if (closed === 'upsell') audioStore.setState({ gate: { kind: 'upsell' } })
  if (closed === 'payment') audioStore.setState({ gate: { kind: 'purchase', item, type: item._contentType, onBought } })
  return closed === undefined
}

/** Keeps the adapter's category and list, as the viewer may be browsing another category. */
function publishToAdapter(type: AudioPlayerType, state: AudioContentState): void {
  const { contentType } = getAudioTypeConfig(type, state)
  if (!hasContentAdapter(contentType)) return
  const { item, subItem, subItemIndex } = state
  getContentAdapter(contentType).setNavState(type === 'Radio' ? { item } : { item, subItem, subItemIndex })
}

/** The queue's current entry doesn't change. */
export async function startUnit(type: AudioPlayerType, state: AudioContentState, paused = false): Promise<void> {
  const item = state.item && refreshFromCatalogue(state.item._contentType, state.item)
  const previousUnit = playingUnit()
  const previous = audioStore.getState()
  extendParentalUnlock(item && consumeParentalApproval(item._id) ? item : undefined)
  const isParentalLocked = Boolean(item && needsParentalCode(item))
  const unit = beginPlayingUnit(type, state, startPositionOf(type, state))
  publishToAdapter(type, state)
  audioStore.setState({
    type,
    contentState: state,
    duration: 0,
    paused: paused || isParentalLocked,
    desiredPlaybackRate: getAudioTypeConfig(type, state).isSpoken ? previous.desiredPlaybackRate : 1,
    isParentalLocked,
    // Closes the dialog that asks for the previous unit's code.
    gate: previous.gate?.kind === 'code' && !isParentalLocked ? undefined : previous.gate,
  })
  emitPosition()
  if (!isParentalLocked) return load(unit)

  unit.phase = 'locked'
  unloadAudio()
  // A viewer who has closed the dialog isn't asked again for another unit of the same collection.
  if (previousUnit?.phase !== 'locked' || previousUnit.state.item?._id !== item?._id) requestParentalUnlock()
}
