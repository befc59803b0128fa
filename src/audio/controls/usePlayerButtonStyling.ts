import { type ButtonStyling, buttonLook } from '../../components/buttons/buttonLook'

/** The look of the button component that a player's element names. Nothing where it names none. */
export function usePlayerButtonStyling(styling: ButtonStyling | undefined) {
  if (!styling?.components?.button?._id) return undefined
  const { box, color: iconColor } = buttonLook(styling)
  const { backgroundColor, borderColor, borderRadius, borderWidth } = box
  return { backgroundColor, borderColor, borderRadius, borderWidth, iconColor }
}
