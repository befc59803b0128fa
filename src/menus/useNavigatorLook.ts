// What the operator's theme says about the entries of this device's menus.
import { getNavigatorStyling } from '../app/layout/navigatorStyles'
import { useAppStore } from '../app/stores/appStore'
import { useFocusStyles } from '../styles/focusStyles'
import { useGlobalStyles } from '../styles/globalStyles'
import { shouldShowMenuIcons } from './menuDimensions'

/**
 * Must be called as a hook, once for a whole menu; what it returns can then be used for each
 * entry.
 */
export function useNavigatorLook() {
  const styling = useAppStore(state => getNavigatorStyling(state.application.navigators))
  const styles = useGlobalStyles()
  const buttonId = styling?.components?.button?._id
  const button = styles.getPressable(buttonId)
  const selected = styles.getSelected('Navigators')
  // A theme without a text colour gives white, which also serves the entries that aren't active.
  const textColor = styles.getPressableText(buttonId).color ?? '#ffffff'
  return {
    styling,
    button,
    selected,
    textColor,
    showsIcons: shouldShowMenuIcons(styling),
    focusStyles: useFocusStyles({ elementType: 'Navigators' }),
    // A plain function, so it may be called in a loop over the entries. An active entry whose
    // theme sets no selected background keeps the button's own.
    entry: (isActive: boolean) =>
      ({
        color: isActive ? selected.text_color : textColor,
        backgroundColor: (isActive && selected.background_color) || button.backgroundColor,
        fontWeight: isActive && selected.text_bold ? 'bold' : 'normal',
      }) as const,
  }
}
