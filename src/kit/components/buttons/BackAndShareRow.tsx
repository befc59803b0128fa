/*
 * Places a back button, and on phones optionally a share button, in a row across the top of its
 * positioned parent. Both are `DetailsActionButton`s of the "icon-top" variant with shared
 * styling. The row lets touches between the buttons through to what lies beneath, and
 * `getButtonRowBottom` tells other layouts where the row ends.
 */
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faShareNodes } from '@fortawesome/free-solid-svg-icons/faShareNodes'
import { isPhone } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps, testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { View } from '../../focus/primitives'
import { type ButtonStyling, buttonLook } from './buttonLook'
import { DetailsActionButton } from './DetailsActionButton'

type Props = {
  styling: ButtonStyling
  onPressBack: () => void
  /** Without this callback there is no share button. */
  onPressShare?: () => void
  /**
   * Only the value `true` allows sharing; other truthy values don't.
   */
  item?: { share?: unknown }
  roundBackButton?: boolean
}

const ID = 'helpers_portrait_button_row_top_view_container'
// In design units.
const MARGIN = 20
/**
 * Has to match the size that `DetailsActionButton` gives to "icon-top", or `getButtonRowBottom` no
 * longer fits the row.
 */
const BUTTON_SIZE = 31

/**
 * The distance from the parent's top to the buttons' lower edge: 20 + 31 = 51 design units, scaled
 * once.
 */
export const getButtonRowBottom = () => s(MARGIN + BUTTON_SIZE)

export function BackAndShareRow({ styling, onPressBack, onPressShare, item, roundBackButton }: Props) {
  // The empty text suppresses the caption, so each button gets its accessibility label separately.
  // The icon colour comes from the general button look and takes precedence over that of a
  // `buttonKey`.
  const button = { variant: 'icon-top', text: '', styling, iconColor: buttonLook(styling).color }
  const margin = s(MARGIN)
  return (
    <View
      testID={ID}
      pointerEvents="box-none"
      style={{
        position: 'absolute',
        top: margin,
        left: margin,
        right: margin,
        zIndex: 9999,
        flexDirection: 'row',
        justifyContent: 'space-between',
      }}
    >
      <View testID={`${ID}_2`}>
        <DetailsActionButton
          {...button}
          {...a11yProps(['details', 'back', 'button'], 'back')}
          {...(roundBackButton && { buttonKey: 'button', style: { borderRadius: s(100) } })}
          icon={faArrowLeft}
          onPress={() => onPressBack()}
        />
      </View>
      {isPhone() && item?.share === true && onPressShare && (
        <View testID={`${ID}_3`}>
          <DetailsActionButton
            {...button}
            testID={testID('details', 'share', 'button')}
            accessibilityLabel={getTranslation('share_content')}
            icon={faShareNodes}
            onPress={() => onPressShare()}
          />
        </View>
      )}
    </View>
  )
}
