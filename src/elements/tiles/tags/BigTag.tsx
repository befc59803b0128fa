import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { toLocalizedUpperCase } from '../../../base/app/texts/toLocalizedUpperCase'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, View } from '../../../kit/focus/primitives'
import { legibleColorOnTag } from '../../../kit/styles/contrast'
import { getStatusColor, getTagStyles, type TagOverrides, tagColors, useTagStyles } from './styles'

type Props = {
  label: string
  variant?: 'info' | 'status'
  /** By default, the label is shown in upper case. */
  formatLabel?: (label: string) => string
  overrides?: TagOverrides
  backgroundColor?: string
  textColor?: string
  compact?: boolean
  style?: Style
  testID?: string
}

export function BigTag(props: Props) {
  const { label, variant, formatLabel = toLocalizedUpperCase, overrides, compact, style, testID = 'big_tag' } = props
  const info = useTagStyles({ overrides })
  const text = formatLabel(label)
  if (!text) return null
  const { background, color, radius } =
    variant === 'status'
      ? { background: getStatusColor('recordings') || 'crimson', color: '#ffffff', radius: getTagStyles().radius }
      : info
  return (
    <View
      testID={`${testID}_view_container`}
      style={[
        tagColors(props.backgroundColor || background),
        { justifyContent: 'center', backgroundColor: props.backgroundColor || background, borderRadius: radius / 2 },
        style,
      ]}
    >
      <Text
        testID={`${testID}_text_label`}
        style={{
          color: legibleColorOnTag(props.backgroundColor ?? '', props.textColor || color),
          fontSize: getFontSize(isPhone() ? 'text-sm' : 'text-xs'),
          fontWeight: 'bold',
          whiteSpace: 'nowrap',
          marginHorizontal: s(compact ? 5 : 4),
          marginVertical: s(compact ? 1 : 2.5),
        }}
      >
        {text}
      </Text>
    </View>
  )
}
