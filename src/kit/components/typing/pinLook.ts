import type { CSSProperties } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { type FocusStateStyle, focusedTextColor, useFocusStyles } from '../../styles/focusStyles'
import { type BoxStyle, type InputStyle, useGlobalStyles } from '../../styles/globalStyles'

type StyleSources = { button?: BoxStyle; theme: FocusStateStyle; input: InputStyle }

/** The background and border of the active cell are those of the input's button component, if the operator has one. */
function resolvePinCellFocusStyle({ button, theme, input }: StyleSources) {
  const box = button ?? {
    backgroundColor: theme.backgroundColor ?? input.background_color,
    borderColor: theme.borderColor ?? input.border_color,
    borderWidth: theme.borderWidth ?? s(input.border_width ?? 0),
  }
  return { ...box, textColor: focusedTextColor({ focus: theme }, box.backgroundColor) ?? input.text_color }
}

export type PinLook = ReturnType<typeof usePinLook>

export function usePinLook() {
  const { authentication, components } = useAppStore(({ application }) => application)
  const { getInput, getPressable } = useGlobalStyles()
  const theme = useFocusStyles({ elementType: 'Inputs' }).focus
  const input = getInput(authentication?.profiles?.components?.input?._id)
  const buttonId = input.components?.button?._id
  const button = components?.buttons?.some(({ _id }) => _id === buttonId) ? getPressable(buttonId) : undefined
  const active = resolvePinCellFocusStyle({ button, theme, input })
  return {
    box: {
      width: s(72),
      height: s(40),
      backgroundColor: input.background_color,
      borderStyle: 'solid',
      borderColor: input.border_color,
      borderWidth: s(input.border_width ?? 0),
      borderRadius: s(input.border_radius ?? 0),
      '--pin-background': active.backgroundColor,
      '--pin-border': `${active.borderWidth}px solid ${active.borderColor}`,
      '--pin-text': active.textColor,
    } as CSSProperties,
    text: {
      color: input.text_color,
      fontSize: getFontSize('text-xl'),
      fontWeight: input.text_bold ? 'bold' : 'normal',
    } as const,
  }
}
