import { s } from '../../app/layout/sizes'
import type { AnimatorOptions } from '../../styles/focusAnimators'
import { useFocusStyles } from '../../styles/focusStyles'

/** The focus as a frame in the colour that fills a focused button: the ground of a card stays as it is. */
export function useFocusBorder(): AnimatorOptions {
  const { focus } = useFocusStyles({ elementType: 'Buttons' })
  return { type: 'border', borderColor: focus.backgroundColor, borderWidth: s(2) }
}
