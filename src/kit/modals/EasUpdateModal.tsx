/*
 * Shows a title, an explanation and a single button that starts the update. Pressing it first puts
 * the button into its loading state and then calls `submitChoice`; there is no button to decline.
 */
import { useState } from 'react'
import { s } from '../../base/app/layout/sizes'
import { testID } from '../../base/app/testId'
import { getTranslation } from '../../base/app/texts/texts'
import { ModalButton } from '../components/buttons/ModalButton'
import { View } from '../focus/primitives'
import type { ModalStyle } from '../styles/globalStyles'
import { DialogTexts } from './DialogLayer'
import { ModalText } from './ModalText'
import { getModalOuterPadding } from './spacing'

/**
 * `submitChoice` returns nothing, so this dialog doesn't learn whether the update succeeds or
 * fails.
 */
export type EasUpdateModalProps = { styling: ModalStyle; submitChoice: () => void }

/** Offers a new version of the application. */
export function EasUpdateModal({ styling, submitChoice }: EasUpdateModalProps) {
  const [loading, setLoading] = useState(false)
  return (
    <View testID="modal_eas_update_view_container" style={{ margin: getModalOuterPadding(), gap: s(10) }}>
      <DialogTexts>
        <ModalText testID="modal_eas_update_title_text_label" styling={styling} size="text-2xl" centred>
          {getTranslation('new_update_available')}
        </ModalText>
        <ModalText testID="modal_eas_update_info_text_label" styling={styling} size="text-base" centred>
          {getTranslation('new_update_available_info')}
        </ModalText>
      </DialogTexts>
      <ModalButton
        styling={styling}
        labelKey="update"
        loading={loading}
        focusOptions={{ focusKey: 'eas-update-button' }}
        onPress={() => {
          // Nothing here sets this back to false, so the button stays in its loading state until
          // the dialog is unmounted. A parent that keeps the dialog open after a failure would
          // have to remount it to reset the button.
          setLoading(true)
          submitChoice()
        }}
        testID={testID('modal_eas_update', 'dismiss', 'button')}
      />
    </View>
  )
}
