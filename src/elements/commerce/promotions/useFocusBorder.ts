import { s } from '../../../base/app/layout/sizes'
import type { AnimatorOptions } from '../../../kit/styles/focusAnimators'
import { useFocusStyles } from '../../../kit/styles/focusStyles'

/** Shows the focus as a border in the colour of focused buttons. */
export function useFocusBorder(): AnimatorOptions {
  const { focus } = useFocusStyles({ elementType: 'Buttons' })
  return { type: 'border', borderColor: focus.backgroundColor, borderWidth: s(2) }
}
