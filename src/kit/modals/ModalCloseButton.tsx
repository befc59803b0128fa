/*
 * Draws a round close button in the top right corner of its container, larger on tablets, with its
 * colours taken from the dialog's styling.
 */
import { isTablet } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { getTranslation } from '../../base/app/texts/texts'
import { ButtonFrame } from '../components/buttons/ButtonFrame'
import { buttonLook } from '../components/buttons/buttonLook'
import { xmark } from '../components/icons/glyphs'
import { Icon } from '../components/icons/Icon'
import type { ModalStyle } from '../styles/globalStyles'

export function ModalCloseButton({ styling, onPress }: { styling: ModalStyle; onPress: () => void }) {
  // Half of this is the corner radius, which makes the square a circle: an edge of 32 gives a
  // radius of 16. `DescriptionModal` reserves `s(32)` beside its title, so a larger edge needs a
  // larger margin there.
  const edge = s(isTablet() ? 32 : 24)
  return (
    <ButtonFrame
      testID="modal_description_back_button"
      accessibilityLabel={getTranslation('close')}
      focusOptions={{ focusKey: 'modal-close' }}
      onPress={onPress}
      style={{
        ...buttonLook(styling).box,
        position: 'absolute',
        top: 0,
        right: 0,
        zIndex: 1,
        width: edge,
        height: edge,
        borderRadius: edge / 2,
      }}
    >
      <Icon icon={xmark} color={styling.title_color} size={getFontSize(isTablet() ? 'text-base' : 'text-sm')} />
    </ButtonFrame>
  )
}
