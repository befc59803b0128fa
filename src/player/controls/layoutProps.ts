// All that a layout of the video player gets.
import type { RefObject } from 'react'
import type { GuideActions } from '../../epg/inPlayer/guideActions'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
import type { PlayerHandle } from '../service/engine/playerHandle'
import type { VideoTitle } from '../service/titles/videoTitle'

export type PlayerLayoutProps = {
  type: string
  screenName: string
  /** It plays an entry of the viewer's own playlist. */
  isPlaylist: boolean
  isFullScreen: boolean
  styling: PlayerDescriptor
  /** Absent when the player found nothing to play. */
  title: VideoTitle | undefined
  playerHandle: RefObject<PlayerHandle | null>
  paused: boolean
  /** Of the button that takes the focus, where it isn't the usual one. */
  firstFocusKey?: string
  /** The play button leads on from a lock, a price or an error, also where nothing can be paused. */
  isStopped: boolean
  /** The picture stands still. */
  waitsForPlay: boolean
  isParentalLocked: boolean
  isPayPerView: boolean
  onPlayPause(): void
  onBack(): void
  /** Puts the controls away. */
  onClose(): void
  onForward(): void
  onRewind(): void
  onScrubberDrag(seconds: number): void
  /** Only where there is such a title. */
  onPrevious?: () => void
  onNext?: () => void
  /** Of episodes, lessons or shorts. */
  showList(): void
  showChannels(): void
  /** What plays a choice in the programme strip. */
  guideActions: GuideActions
  showSettings(): void
  showPayPerView(): void
  showParental(): void
  toggleFullScreen(): void
  resetControlsTimeout(): void
}
