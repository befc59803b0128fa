// The dialogs of a details page that record a programme, set a reminder, or add a title to a playlist.
import { useAppStore } from '../../../base/app/stores/appStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { SaveToPlaylistModal } from '../../../elements/playlists/dialogs'
import { showToast } from '../../../kit/components/toasts/showToast'
import { Modal } from '../../../kit/modals/Modal'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { remindProgram } from '../../../services/details/programEntries'
import { recordProgram } from '../../../services/details/recordProgram'
import { getRecordingTimeStatus } from '../../../services/profiles/lists/recordings'
import { showProgramToast } from './actions'
import type { DetailsDispatch, DetailsState } from './reducer'

type Props = { state: DetailsState; dispatch: DetailsDispatch; data: DetailsItem; channel: ContentItem | undefined }

export function DetailsModals({ state, dispatch, data, channel }: Props) {
  const modals = useAppStore(({ application }) => application.theme?.modals)
  const { program } = data
  const close = () => dispatch({ type: 'HIDE_DIALOG' })
  if (state.dialog === 'playlists') return <SaveToPlaylistModal payload={state.target} onPressClose={close} />
  if (!program || !channel) return null
  const { getModal } = getGlobalStyles()

  const record = async () => {
    dispatch({ type: 'RECORDING_SUBMIT_START' })
    const { success, reason } = await recordProgram(program, channel)
    close()
    if (success) showProgramToast('recording_success', data)
    else showToast('record_program', 'error', { subtitle: reason })
  }

  const remind = () => {
    close()
    // The programme may have begun while the dialog was open, and then needs no reminder.
    if (getRecordingTimeStatus(program) !== 'planned') return
    remindProgram(program, channel)
    showProgramToast('reminder_success', data)
  }

  switch (state.dialog) {
    case 'recording':
      return (
        <Modal
          key="recording"
          type="recording"
          testID="top_landscape_modal_recording_confirm"
          styling={getModal(modals?.recording)}
          program={program}
          setShowModal={close}
          submitChoice={record}
        />
      )
    case 'recordingWaiting':
      return (
        <Modal
          key="waiting"
          type="recording_waiting"
          testID="top_landscape_modal_recording_waiting"
          styling={getModal(modals?.recording)}
          program={program}
        />
      )
    case 'reminder':
      return (
        <Modal
          type="reminder"
          testID="top_landscape_modal_reminder_confirm"
          styling={getModal(modals?.reminder)}
          program={program}
          setShowModal={close}
          submitChoice={remind}
        />
      )
    case undefined:
      return null
  }
}
