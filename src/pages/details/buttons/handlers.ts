import { canShare } from '../../../base/host/share'
import type { DetailsActionHandlers } from '../core/actions'
import type { DetailsStyling } from '../rows/rowProps'
import type { DetailsButtonHandlers } from './entry'

export const buttonHandlersOf = (
  actions: DetailsActionHandlers,
  styling: DetailsStyling,
  playInPage?: (address?: string) => void,
): DetailsButtonHandlers => ({
  onPressTrailer: pressed =>
    actions.handleTrailer({ address: typeof pressed === 'string' ? pressed : undefined, styling, playInPage }),
  onPressPlay: actions.handlePlay,
  onPressContinue: actions.handleContinue,
  onPressPlaySeason: actions.handlePlaySeason,
  onPressPlayLesson: actions.handlePlayLesson,
  onPressReplay: actions.handleReplay,
  onPressPurchase: actions.handlePurchase,
  onPressBack: actions.handleBack,
  onPressAddToPlaylist: actions.handleAddToPlaylist,
  onPressShare: canShare() ? actions.handleShare : undefined,
  onPressPlayCatchupTV: actions.handlePlayCatchupTV,
  onPressPlayRecording: actions.handlePlayRecording,
  onPressRecordingDelete: actions.handleRecordingDelete,
  onPressRemind: actions.handleRemind,
  onPressRecording: actions.handleRecording,
})
