import { deviceStore } from '../../base/app/stores/deviceStore'
import { playerStore } from '../../base/app/stores/playerStore'
import type { Profile } from '../../base/schemas/profiles'

/** Settings that are the same in `before` aren't applied: the viewer may have chosen others in the player. */
export function applyDisplaySettings({ aspectRatio, trackStyle, clock }: Profile, before?: Profile): void {
  if (!before || aspectRatio !== before.aspectRatio) playerStore.setState({ aspectRatio: aspectRatio || 'Contain' })
  if (!before || trackStyle !== before.trackStyle) {
    playerStore.setState(({ defaultTrackStyle }) => ({ trackStyle: { ...defaultTrackStyle, ...trackStyle } }))
  }
  if (!before || clock !== before.clock) {
    deviceStore.setState({ clockSetting: clock === 'AM/PM' ? 'hh:mm A' : 'HH:mm' })
  }
}
