// The menu of a dropdown has a look of its own where the operator gave one, else that of its toggle.
import type { BoxStyle, ButtonTextStyle, DropdownStyle } from '../../styles/globalStyles'

export function resolveDropdownContainerStyle(dropdown: DropdownStyle, button: BoxStyle): BoxStyle {
  if (!dropdown._id) return button
  return {
    backgroundColor: dropdown.background_color ?? button.backgroundColor,
    borderColor: dropdown.border_color ?? button.borderColor,
    borderRadius: dropdown.border_radius ?? button.borderRadius,
    borderWidth: dropdown.border_width ?? button.borderWidth,
  }
}

export function resolveDropdownTextStyle(dropdown: DropdownStyle, button: ButtonTextStyle) {
  const own = dropdown._id ? dropdown : undefined
  return { color: own?.text_color ?? button.color ?? '#ffffff', bold: own?.text_bold ?? button.text_bold }
}
