import { type ButtonStyling, buttonLook } from '../../../kit/components/buttons/buttonLook'

/** The style of the button component that the player's element names, or undefined if it names none. */
export function usePlayerButtonStyling(styling: ButtonStyling | undefined) {
  if (!styling?.components?.button?._id) return undefined
  const { box, color: iconColor } = buttonLook(styling)
  const { backgroundColor, borderColor, borderRadius, borderWidth } = box
  return { backgroundColor, borderColor, borderRadius, borderWidth, iconColor }
}
