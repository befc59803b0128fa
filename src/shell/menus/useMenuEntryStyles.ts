// The theme's styles for menu entries on this device.
import { getNavigatorStyling } from '../../base/app/layout/navigatorStyles'
import { s } from '../../base/app/layout/sizes'
import { useAppStore } from '../../base/app/stores/appStore'
import { useFocusStyles } from '../../kit/styles/focusStyles'
import { useGlobalStyles } from '../../kit/styles/globalStyles'
import { shouldShowMenuIcons } from './dimensions'

const underlineImage = (width: number, color = 'transparent') =>
  `linear-gradient(to top, ${color} ${width}px, transparent ${width}px)`

export function useMenuEntryStyles() {
  const styling = useAppStore(state => getNavigatorStyling(state.application.navigators))
  const styles = useGlobalStyles()
  const buttonId = styling?.components?.button?._id
  const button = styles.getPressable(buttonId)
  const selected = styles.getSelected('Navigators')
  const textColor = styles.getPressableText(buttonId).color ?? '#ffffff'
  const { border_bottom_width: lineWidth, border_bottom_color: lineColor } = selected
  return {
    styling,
    button,
    selected,
    textColor,
    showsIcons: shouldShowMenuIcons(styling),
    focusStyles: useFocusStyles({ elementType: 'Navigators' }),
    entry: (isActive: boolean) =>
      ({
        color: isActive ? selected.text_color : textColor,
        backgroundColor: (isActive && selected.background_color) || button.backgroundColor,
        fontWeight: isActive && selected.text_bold ? 'bold' : 'normal',
        /** A background image, so that the line takes no space. */
        underline: isActive && lineWidth ? { backgroundImage: underlineImage(s(lineWidth), lineColor) } : undefined,
      }) as const,
  }
}
