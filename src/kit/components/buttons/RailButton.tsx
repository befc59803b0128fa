import { faListUl } from '@fortawesome/free-solid-svg-icons/faListUl'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { getTranslation } from '../../../base/app/texts/texts'
import { toLocalizedUpperCase } from '../../../base/app/texts/toLocalizedUpperCase'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { useRailStyles } from '../../styles/elementStyles'
import { tileFocusStyle } from '../../styles/focusStyles'
import { ON_PAGE_COLOR, pageColors } from '../../styles/pageColors'
import { rectangleHistory } from '../icons/glyphs'
import { Icon } from '../icons/Icon'
import { Pressable, type PressableProps } from '../Pressable'
import { Text } from '../texts/Text'

type Props = Pick<PressableProps, 'onFocus' | 'focusOptions' | 'hasPreferredFocus'> & {
  buttonType: 'More' | 'EPG'
  styling: Pick<RailDescriptor, 'components' | 'override' | 'placement'>
  sizing: Pick<TileSizing, 'contentWidth' | 'contentHeight'>
  onEnter?: () => void
  focusKey?: string
}

/** A tile that leads to more items or to the TV guide. */
export function RailButton({ buttonType, styling, sizing, onEnter, focusKey, focusOptions, ...rest }: Props) {
  const { focusStyles, pressableStyles, imageStyles } = useRailStyles({ styling, elementType: 'Rails' })
  const name = `views_${useCurrentScreenName()}_overview`
  const label = toLocalizedUpperCase(getTranslation(buttonType === 'More' ? 'more' : 'show_tv_program_epg'))
  const backgroundColor =
    pressableStyles.backgroundColor === 'transparent' ? imageStyles.background : pressableStyles.backgroundColor
  return (
    <Pressable
      {...rest}
      animatorOptions={tileFocusStyle(focusStyles, sizing.contentWidth)}
      focusOptions={{ focusKey, ...focusOptions }}
      onPress={onEnter}
      testID={`${name}_button_action`}
      accessibilityLabel={label}
      style={[
        pressableStyles,
        pageColors(backgroundColor),
        {
          backgroundColor,
          width: sizing.contentWidth,
          height: sizing.contentHeight,
          alignItems: 'center',
          justifyContent: 'center',
        },
      ]}
    >
      <Icon
        icon={buttonType === 'More' ? rectangleHistory : faListUl}
        color={ON_PAGE_COLOR}
        size={getFontSize('text-xl')}
      />
      <Text
        numberOfLines={1}
        testID={`${name}_text_label`}
        style={{
          marginTop: s(8),
          paddingHorizontal: s(4),
          color: styling.placement?.title_color || ON_PAGE_COLOR,
          fontSize: getFontSize('text-sm'),
          textAlign: 'center',
        }}
      >
        {label}
      </Text>
    </Pressable>
  )
}
