// How pictures, subtitles and times look to the selected profile.
import { deviceStore } from '../../app/stores/deviceStore'
import { playerStore } from '../../app/stores/playerStore'
import type { Profile } from '../../schemas/profiles'

/** `before`: its settings until now. What stays the same is left alone, for a player may show something else. */
export function applyDisplaySettings({ aspectRatio, trackStyle, clock }: Profile, before?: Profile): void {
  if (!before || aspectRatio !== before.aspectRatio) playerStore.setState({ aspectRatio: aspectRatio || 'Contain' })
  if (!before || trackStyle !== before.trackStyle) {
    playerStore.setState(({ defaultTrackStyle }) => ({ trackStyle: { ...defaultTrackStyle, ...trackStyle } }))
  }
  if (!before || clock !== before.clock) {
    deviceStore.setState({ clockSetting: clock === 'AM/PM' ? 'hh:mm A' : 'HH:mm' })
  }
}
