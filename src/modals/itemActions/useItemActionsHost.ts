import { useCallback, useRef, useState } from 'react'
import { useAppStore } from '../../app/stores/appStore'
import { getGlobalStyles, type ModalStyle } from '../../styles/globalStyles'

/** Closes the menu of an item, unless the chosen action puts a dialog in its place. That dialog ends with `onClose`. */
export function useItemActionsHost<FollowUp extends string>(onClose: () => void) {
  const [step, setStep] = useState<'sheet' | FollowUp>('sheet')
  const hasFollowUp = useRef(false)
  const openFollowUp = useCallback((name: FollowUp) => {
    hasFollowUp.current = true
    setStep(name)
  }, [])
  // The menu asks for it after the action, which knows.
  const onPressClose = useCallback(() => {
    if (!hasFollowUp.current) onClose()
  }, [onClose])
  return { step, openFollowUp, onPressClose }
}

/** `own`: the kind of dialogs that the menu belongs to, where the descriptor gives these a look of their own. */
export function useItemActionsModalStyling(own?: 'downloads'): ModalStyle {
  const modals = useAppStore(state => state.application.theme?.modals)
  return getGlobalStyles().getModal((own && modals?.[own]) || (modals?.categorymanagement ?? modals?.parental))
}
