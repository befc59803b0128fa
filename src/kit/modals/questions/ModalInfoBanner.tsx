/*
 * Shows one message in a tinted box, with an icon or a spinner in front. The variant decides the
 * colours and the icon, and the text is either translated or taken as it is.
 */
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck'
import { faCircleExclamation } from '@fortawesome/free-solid-svg-icons/faCircleExclamation'
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { ButtonSpinner } from '../../components/buttons/ButtonIcon'
import { Icon } from '../../components/icons/Icon'
import { Text } from '../../components/texts/Text'
import { View } from '../../focus/primitives'
import type { BannerVariant } from './configs'

/**
 * Each tint is the variant's own colour at 20% opacity: #0e95ea is 14, 149, 234. Change both
 * together.
 */
const BANNER_VARIANTS = {
  info: { tint: 'rgba(14, 149, 234, 0.2)', color: '#0e95ea', icon: faCircleInfo },
  success: { tint: 'rgba(13, 177, 75, 0.2)', color: '#0db14b', icon: faCircleCheck },
  error: { tint: 'rgba(208, 30, 30, 0.2)', color: '#d01e1e', icon: faCircleExclamation },
}

type Props = {
  textKey: string
  variant: BannerVariant
  /** `textKey` contains the text itself, not the key of a text. */
  literal?: boolean
  /**
   * Added after the text with a space, and never translated here. An empty one adds nothing, not
   * even the space.
   */
  suffix?: string
  /**
   * The spinner takes the place of the variant's icon and keeps its colour.
   */
  showSpinner?: boolean
  testID?: string
}

export function ModalInfoBanner(props: Props) {
  const { textKey, variant, literal, suffix, showSpinner, testID } = props
  const { tint, color, icon } = BANNER_VARIANTS[variant]
  const text = literal ? textKey : getTranslation(textKey)
  // Also the base of the line height, so that wrapped lines keep their spacing at any size: 20
  // gives 27.
  const fontSize = getFontSize('text-base')
  return (
    <View
      testID={testID}
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        marginVertical: s(5),
        padding: s(10),
        borderRadius: s(4),
        backgroundColor: tint,
      }}
    >
      {showSpinner ? (
        <ButtonSpinner color={color} sizeClass="text-lg" />
      ) : (
        <Icon icon={icon} color={color} size={getFontSize('text-lg')} />
      )}
      <Text
        style={{
          flex: 1,
          marginLeft: s(10),
          color,
          fontSize,
          lineHeight: fontSize * 1.35,
          fontWeight: 'bold',
        }}
      >
        {suffix ? `${text} ${suffix}` : text}
      </Text>
    </View>
  )
}
