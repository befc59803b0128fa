import { canShare } from '../../host/share'
import type { DetailsActionHandlers } from '../core/detailsActions'
import type { DetailsButtonHandlers } from './buttonEntry'

/** Binds the buttons to a page's actions. Trailers and playlists aren't built yet, so their buttons stay away. */
export const buttonHandlersOf = (actions: DetailsActionHandlers): DetailsButtonHandlers => ({
  onPressPlay: actions.handlePlay,
  onPressContinue: actions.handleContinue,
  onPressPlaySeason: actions.handlePlaySeason,
  onPressPlayLesson: actions.handlePlayLesson,
  onPressReplay: actions.handleReplay,
  onPressPurchase: actions.handlePurchase,
  onPressBack: actions.handleBack,
  onPressShare: canShare() ? actions.handleShare : undefined,
  onPressPlayCatchupTV: actions.handlePlayCatchupTV,
  onPressPlayRecording: actions.handlePlayRecording,
  onPressRecordingDelete: actions.handleRecordingDelete,
  onPressRemind: actions.handleRemind,
  onPressRecording: actions.handleRecording,
})
