// The buttons of a programme's page and of a recording's page.
import { faTrashCan } from '@fortawesome/free-regular-svg-icons/faTrashCan'
import { faArrowRotateLeft } from '@fortawesome/free-solid-svg-icons/faArrowRotateLeft'
import { faRecordVinyl } from '@fortawesome/free-solid-svg-icons/faRecordVinyl'
import type { EpgProgram } from '../../../base/schemas/epg'
import { offersReplay, offersRestart } from '../../../services/content/guide/replay'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { isReviewAccount } from '../../../services/menus/availability'
import type { RecordingStatus } from '../../../services/profiles/lists/recordings'
import type { ButtonInputs, DetailsButtonHandlers, DetailsButtons } from './entry'
import { checkMaxDays } from './recordingWindow'
import {
  getAccessBadge,
  getBackButton,
  getFavoriteButton,
  getPurchaseButton,
  getWatchlistButton,
  iconButton,
  offeredButtons,
  primaryButton,
} from './sharedButtons'
import type { DetailsProgressState } from './useDetailsProgress'

export type ProgramStatus = {
  isReminded: boolean
  isRecorded: boolean
  /** Whether the programme is in the future ("planned"), on air ("recording") or over ("recorded"). */
  time: RecordingStatus | undefined
}

const showPlayIcon = true

const watchRecording = (program: EpgProgram | undefined, { onPressPlayRecording }: DetailsButtonHandlers) =>
  onPressPlayRecording &&
  primaryButton('watch-recording', 'watch_recording', () => onPressPlayRecording(program), { showPlayIcon })

export function getProgramButtons(
  program: EpgProgram | undefined,
  channel: DetailsItem,
  progress: DetailsProgressState,
  { isReminded, isRecorded, time }: ProgramStatus,
  inputs: ButtonInputs,
): DetailsButtons {
  const { handlers, context } = inputs
  const { onPressPlayCatchupTV, onPressRemind, onPressRecording } = handlers
  const [isFuture, isLive, isPast] = [time === 'planned', time === 'recording', time === 'recorded']
  const { channelPpvEnabled: isSold, channelPpv: isPaid } = progress
  const hasAccess = !isSold || isPaid
  // A channel that is sold can also be bought and watched while its guide has no programme.
  const isChannelOnly = !program && isSold

  const catchUp = hasAccess && onPressPlayCatchupTV && (() => onPressPlayCatchupTV('start', channel))
  const canRecord =
    isFuture &&
    hasAccess &&
    Boolean(channel.interactivetv?.recordings_enabled && context.product?.services?.recordings?.recordings) &&
    checkMaxDays(channel, program) &&
    !isReviewAccount(context.userId)

  return {
    primary: offeredButtons(
      (isLive || isChannelOnly) &&
        hasAccess &&
        primaryButton('watch-now', 'watch_now', () => handlers.onPressPlay?.(channel), { showPlayIcon }),
      isPast && isRecorded && watchRecording(program, handlers),
      isPast &&
        offersReplay(channel, context) &&
        catchUp &&
        primaryButton('watch-catchup', 'watch_now', catchUp, { showPlayIcon }),
      isFuture &&
        onPressRemind &&
        primaryButton('reminder', isReminded ? 'remove_reminder' : 'set_reminder', () => onPressRemind(isReminded), {
          // The dialog that set the reminder returns the focus to this button: a second OK must not remove the
          // reminder.
          guarded: isReminded,
        }),
      !hasAccess && getPurchaseButton(handlers),
      isSold && isPaid && getAccessBadge(progress.channelRemainingDays, progress.channelTimeDiff),
    ),
    secondary: offeredButtons(
      isLive &&
        offersRestart(channel, context) &&
        catchUp &&
        iconButton('restart', faArrowRotateLeft, 'restart', catchUp),
      getBackButton(handlers),
      getFavoriteButton(inputs),
      getWatchlistButton(inputs),
      canRecord &&
        onPressRecording &&
        iconButton(
          'recording',
          isRecorded ? faTrashCan : faRecordVinyl,
          isRecorded ? 'delete_recording' : 'record',
          () => onPressRecording(isRecorded),
          // An OK that was pressed while the recording was still being ordered must not delete it.
          { focusKey: 'btn-recording', guarded: isRecorded },
        ),
    ),
  }
}

export function getRecordingButtons(
  program: EpgProgram | undefined,
  handlers: DetailsButtonHandlers,
  { isRecorded, time }: ProgramStatus,
): DetailsButtons {
  const { onPressRecordingDelete } = handlers
  return {
    primary: offeredButtons(
      isRecorded && time === 'recorded' && watchRecording(program, handlers),
      onPressRecordingDelete &&
        primaryButton('delete-recording', 'delete_recording', () => onPressRecordingDelete(program), { guarded: true }),
    ),
    secondary: [getBackButton(handlers)],
  }
}
