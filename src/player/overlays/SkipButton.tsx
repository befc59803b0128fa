import { isPhone } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
import { usePlayerInset } from '../controls/playerInset'
import type { Session } from '../session/session'
import { onSkipSegment } from '../session/skipping'
import { OverlayButton } from './OverlayButton'

type Props = {
  session: Session
  styling: PlayerDescriptor
  /** No controls lie below the button. */
  isLow: boolean
  takesFocus: boolean
}

/** Leads past the opening titles while they run. */
export function SkipButton({ session, styling, isLow, takesFocus }: Props) {
  const { skipSegment, isPlayerReady } = session.store()
  const inset = usePlayerInset()
  if (!skipSegment || !isPlayerReady) return null
  // Upright, a phone's controls take two rows, and the subtitles stand above them.
  const height = isPhone() ? `max(${s(150)}px, calc(var(--subtitle-bottom, 0px) + ${s(48)}px))` : s(120)
  return (
    <OverlayButton
      testID="player_skip_button"
      styling={styling}
      label={skipSegment.label}
      focusOptions={{ focusKey: 'skip-intro', nextFocusDown: 'scrubber' }}
      hasPreferredFocus={takesFocus}
      onPress={() => onSkipSegment(session)}
      style={{ position: 'absolute', right: inset, bottom: isLow ? s(12) : height, borderRadius: 8 }}
    />
  )
}
