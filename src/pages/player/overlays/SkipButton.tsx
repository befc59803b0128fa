import { isPhone } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { usePlayerInset } from '../controls/playerInset'
import type { Session } from '../session/session'
import { onSkipSegment } from '../session/skipping'
import { OverlayButton } from './OverlayButton'

type Props = {
  session: Session
  styling: PlayerDescriptor
  isVideoOnly: boolean
  takesFocus: boolean
}

/** Skips a section such as the opening titles. */
export function SkipButton({ session, styling, isVideoOnly, takesFocus }: Props) {
  const { skipSegment, isPlayerReady } = session.store()
  const inset = usePlayerInset()
  if (!skipSegment || !isPlayerReady) return null
  // On a phone, the controls may push the subtitles up to the button.
  const bottom = isPhone() ? `max(${s(150)}px, calc(var(--subtitle-bottom, 0px) + ${s(48)}px))` : s(120)
  return (
    <OverlayButton
      testID="player_skip_button"
      styling={styling}
      label={skipSegment.label}
      focusOptions={{ focusKey: 'skip-intro', nextFocusDown: 'scrubber' }}
      hasPreferredFocus={takesFocus}
      onPress={() => onSkipSegment(session)}
      style={{ position: 'absolute', right: inset, bottom: isVideoOnly ? s(12) : bottom, borderRadius: 8 }}
    />
  )
}
