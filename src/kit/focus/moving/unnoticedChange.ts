// Remembers what OK did before the screen changed automatically, for a press right afterwards.
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'

/** An automatic change counts as unnoticed by a viewer who presses OK within this time after it. */
export const REACTION_MS = 400

let change: { at: number; onPress?: () => void } | undefined

/**
 * Called when an automatic change gives OK another effect. `onPress`: the previous effect; without it, a press right
 * afterwards does nothing.
 */
export function noteAutomaticChange(onPress?: () => void): void {
  change = { at: awakeTimeMs(), onPress }
}

export function forgetAutomaticChange(): void {
  change = undefined
}

/** Returns the change that a viewer who pressed OK at `pressedAt` can't have noticed. */
export const unnoticedChange = (pressedAt: number, reactionMs: number) =>
  change && pressedAt - change.at < reactionMs ? change : undefined
