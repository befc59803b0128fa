/*
 * Draws a dialog for managing playlists: a menu of actions, a name form for adding or renaming,
 * and a question before deletion. The props choose the opening step and whether the menu offers
 * adding. The forms call the playlist service, whose result contains `error` on failure; its text
 * goes back to the form, while a successful change closes the whole dialog.
 */
import { faTrashCan } from '@fortawesome/free-regular-svg-icons/faTrashCan'
import { faPen } from '@fortawesome/free-solid-svg-icons/faPen'
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus'
import { useState } from 'react'
import { getTranslation } from '../../../base/app/texts/texts'
import { xmark } from '../../../kit/components/icons/glyphs'
import { showToast } from '../../../kit/components/toasts/showToast'
import { DeleteQuestion, DialogRow, DialogStep, NameForm } from '../../../kit/modals/dialogComponents'
import type { PlaylistKind } from '../../../services/playlists/model'
import {
  createPlaylist,
  deletePlaylist,
  playlistErrorText,
  renamePlaylist,
  resolvePlaylist,
} from '../../../services/playlists/playlists'

export type PlaylistStep = 'parameters' | 'addPlaylist' | 'renamePlaylist' | 'deletePlaylist'

type Props = {
  kind: PlaylistKind
  targetPlaylistId?: string
  allowAdd?: boolean
  initialStep?: PlaylistStep
  onClose: () => void
}

export function PlaylistSettings(props: Props) {
  const { kind, targetPlaylistId = '', allowAdd = false, initialStep = 'parameters', onClose } = props
  const [step, setStep] = useState(initialStep)
  // Resolved once on mounting, so the name shown in the title and the question stays the same
  // while the dialog is open. Showing another playlist takes a new mount.
  const [target] = useState(() => resolvePlaylist(targetPlaylistId))
  // Needs an explicit `false`. If no playlist was resolved, the comparison is with undefined and
  // the menu hides renaming and deletion, as it does for a default playlist.
  const isOwn = target?.isDefault === false
  // Steps are plain strings here, so comparing by value is enough. A dialog opened directly on
  // 'renamePlaylist' gets no back action there.
  const onBack = step === initialStep ? undefined : () => setStep(initialStep)

  switch (step) {
    case 'addPlaylist':
      return (
        <NameForm
          titleKey="add_new_playlist"
          placeholderKey="playlist_name"
          submitKey="save"
          onBack={onBack}
          onSubmit={name => {
            const created = createPlaylist(name, kind)
            // Returning the text leaves the dialog open on the form. On success nothing is
            // returned and the dialog closes.
            if ('error' in created) return playlistErrorText(created.error)
            onClose()
          }}
        />
      )
    case 'renamePlaylist':
      return (
        <NameForm
          titleKey="rename_playlist"
          placeholderKey="playlist_name"
          submitKey="change"
          onBack={onBack}
          name={target?.name}
          onSubmit={name => {
            const renamed = renamePlaylist(targetPlaylistId, name)
            if ('error' in renamed) return playlistErrorText(renamed.error)
            showToast('playlist_edit_success', 'success')
            onClose()
          }}
        />
      )
    // Cancelling returns to the opening step, or closes the dialog if it opened on this one.
    case 'deletePlaylist':
      return (
        <DeleteQuestion
          titleKey="delete_playlist"
          name={target?.name ?? ''}
          onBack={onBack}
          onCancel={onBack ?? onClose}
          onConfirm={() => {
            // Success is recognised by an `ok` key in the result. Either outcome shows a toast and
            // closes the dialog.
            const isDeleted = 'ok' in deletePlaylist(targetPlaylistId)
            if (isDeleted) showToast('playlist_delete_success', 'success')
            else showToast('playlist_delete_error', 'error')
            onClose()
          }}
        />
      )
    // Exactly one row asks for the focus: adding if it is allowed, otherwise renaming for the
    // viewer's own playlist, otherwise closing. For a default playlist without `allowAdd`, that is
    // the close row.
    default:
      return (
        <DialogStep titleKey="parameters" subtitle={target?.name}>
          {allowAdd && (
            <DialogRow
              hasPreferredFocus
              testID="playlist_parameters_add"
              icon={faPlus}
              label={getTranslation('add_new_playlist')}
              onPress={() => setStep('addPlaylist')}
            />
          )}
          {isOwn && (
            <>
              <DialogRow
                hasPreferredFocus={!allowAdd}
                testID="playlist_parameters_rename"
                icon={faPen}
                label={getTranslation('rename_playlist')}
                onPress={() => setStep('renamePlaylist')}
              />
              <DialogRow
                isDanger
                testID="playlist_parameters_delete"
                icon={faTrashCan}
                label={getTranslation('delete_playlist')}
                onPress={() => setStep('deletePlaylist')}
              />
            </>
          )}
          <DialogRow
            hasPreferredFocus={!allowAdd && !isOwn}
            testID="playlist_parameters_close"
            icon={xmark}
            label={getTranslation('close')}
            onPress={onClose}
          />
        </DialogStep>
      )
  }
}
