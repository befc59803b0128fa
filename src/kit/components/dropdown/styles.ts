// Styles for the menu of a dropdown: those of the operator's dropdown component, or else of the dropdown's button.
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
  const component = dropdown._id ? dropdown : undefined
  return { color: component?.text_color ?? button.color ?? '#ffffff', bold: component?.text_bold ?? button.text_bold }
}
