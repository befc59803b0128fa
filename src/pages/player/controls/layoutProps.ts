import type { RefObject } from 'react'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import type { GuideActions } from '../../../elements/epg/inPlayer/guideActions'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import type { VideoTitle } from '../../../services/player/titles/videoTitle'

export type PlayerLayoutProps = {
  type: string
  screenName: string
  /** The title is an entry of a playlist. */
  isPlaylist: boolean
  isFullScreen: boolean
  styling: PlayerDescriptor
  title: VideoTitle | undefined
  playerHandle: RefObject<PlayerHandle | null>
  paused: boolean
  /** Focus key of the button that should get the focus first. */
  firstFocusKey?: string
  /** A gate or an error has stopped the title. */
  isStopped: boolean
  /** Playback is paused, whether by the viewer or not. */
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
  /** Absent if there is no previous or next item. */
  onPrevious?: () => void
  onNext?: () => void
  showList(): void
  showChannels(): void
  guideActions: GuideActions
  showSettings(): void
  showPayPerView(): void
  showParental(): void
  toggleFullScreen(): void
  resetControlsTimeout(): void
}
