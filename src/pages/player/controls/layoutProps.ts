// The props of the video player's layouts.
import type { RefObject } from 'react'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import type { GuideActions } from '../../../elements/epg/inPlayer/guideActions'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import type { VideoTitle } from '../../../services/player/titles/videoTitle'

export type PlayerLayoutProps = {
  type: string
  screenName: string
  /** The title is an entry of the viewer's own playlist. */
  isPlaylist: boolean
  isFullScreen: boolean
  styling: PlayerDescriptor
  /** Absent until the player has found a title to play. */
  title: VideoTitle | undefined
  playerHandle: RefObject<PlayerHandle | null>
  paused: boolean
  /** Focus key of the button that gets the focus first, if it isn't the default one. */
  firstFocusKey?: string
  /**
   * A gate or an error has stopped playback. The play button then opens the gate's dialog or retries, even if the title
   * can't be paused.
   */
  isStopped: boolean
  /** Playback is paused, even if the viewer can't pause the title. */
  waitsForPlay: boolean
  isParentalLocked: boolean
  isPayPerView: boolean
  onPlayPause(): void
  onBack(): void
  /** Hides the controls. */
  onClose(): void
  onForward(): void
  onRewind(): void
  onScrubberDrag(seconds: number): void
  /** Absent if there is no previous or next title. */
  onPrevious?: () => void
  onNext?: () => void
  /** Opens the list of episodes, lessons or shorts, or the viewer's playlist. */
  showList(): void
  showChannels(): void
  /** Called for what the viewer chooses in the programme strip. */
  guideActions: GuideActions
  showSettings(): void
  showPayPerView(): void
  showParental(): void
  toggleFullScreen(): void
  resetControlsTimeout(): void
}
