// Styles of buttons, from the descriptor's button components.
import type { StyleRecord } from '../../focus/style'
import { resolveProgressFillColor } from '../../styles/colors'
import { type ButtonKey, getProgressStyles } from '../../styles/elementStyles'
import { type BoxStyle, getGlobalStyles } from '../../styles/globalStyles'

/** The fields of a descriptor's element that its buttons use. */
export type ButtonStyling = {
  components?: { [Key in ButtonKey]?: { _id?: string } }
  texts?: { title_color?: string; subtext_color?: string }
}

type ButtonLook = { box: BoxStyle; color: string; label: StyleRecord }

export function buttonLookById(id: string | undefined): ButtonLook {
  const { getPressable, getPressableText } = getGlobalStyles()
  const { color = '#ffffff', text_bold } = getPressableText(id)
  return { box: getPressable(id), color, label: { color, fontWeight: text_bold ? 'bold' : 'normal' } }
}

export const buttonLook = (styling: ButtonStyling, key: ButtonKey = 'button') =>
  buttonLookById(styling.components?.[key]?._id)

type ActionLook = ButtonLook & { secondaryBox: BoxStyle; track: string; fill: string | undefined }

/** If the element has the component `key`, that replaces both `button` and `button_2nd`. */
export function actionButtonLook(styling: ButtonStyling, key: ButtonKey | undefined): ActionLook {
  const existingKey = key && styling.components?.[key]?._id ? key : undefined
  const look = buttonLook(styling, existingKey)
  const secondaryBox = buttonLook(styling, existingKey ?? 'button_2nd').box
  const { base, progress } = getProgressStyles()
  const fill = resolveProgressFillColor(progress, look.box.backgroundColor, secondaryBox.backgroundColor, look.color)
  return { ...look, secondaryBox, track: base, fill }
}
