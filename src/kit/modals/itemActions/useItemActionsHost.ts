import { useCallback, useRef, useState } from 'react'
import { useAppStore } from '../../../base/app/stores/appStore'
import { getGlobalStyles, type ModalStyle } from '../../styles/globalStyles'

/**
 * The state of an item's menu, and of the dialog that an action may open in its place. `onClose` is called when the
 * menu closes without such a dialog; otherwise the dialog has to call it.
 */
export function useItemActionsHost<FollowUp extends string>(onClose: () => void) {
  const [step, setStep] = useState<'sheet' | FollowUp>('sheet')
  const hasFollowUp = useRef(false)
  const openFollowUp = useCallback((name: FollowUp) => {
    hasFollowUp.current = true
    setStep(name)
  }, [])
  // Called when the menu closes. If the chosen action has opened a dialog, that dialog has to call `onClose`.
  const onPressClose = useCallback(() => {
    if (!hasFollowUp.current) onClose()
  }, [onClose])
  return { step, openFollowUp, onPressClose }
}

/** `kind`: a kind of dialog for which the descriptor may have a separate style. */
export function useItemActionsModalStyling(kind?: 'downloads'): ModalStyle {
  const modals = useAppStore(state => state.application.theme?.modals)
  return getGlobalStyles().getModal((kind && modals?.[kind]) || (modals?.categorymanagement ?? modals?.parental))
}
