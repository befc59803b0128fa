import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, View } from '../../../kit/focus/primitives'
import { legibleColorOnTag } from '../../../kit/styles/contrast'
import { memoized } from '../../../kit/styles/memoized'
import { tagLabel } from './programTag'
import { getStatusColor, getTagStyles, type TagStyle, tagColors } from './styles'

type Props = { testID?: string; style?: Style }

export const LiveTag = (props: Props) => statusTag('live', props)
export const ReplayTag = (props: Props) => statusTag('replay', props)

function statusTag(status: 'live' | 'replay', { testID = 'helpers_live', style }: Props) {
  const { box, text } = lookOf(getTagStyles(), getStatusColor(status) || 'crimson')
  return (
    <View testID={`${testID}_view_container`} style={style ? [box, style] : box}>
      <Text testID={`${testID}_text_label`} numberOfLines={1} style={text}>
        {tagLabel(status)}
      </Text>
    </View>
  )
}

const lookOf = memoized(({ color, radius }: TagStyle, backgroundColor: string) => ({
  box: {
    ...tagColors(backgroundColor),
    maxWidth: '100%',
    backgroundColor,
    borderRadius: radius / 2,
    paddingHorizontal: s(3),
  },
  text: { color: legibleColorOnTag(backgroundColor, color), fontSize: getFontSize('text-xxs'), margin: s(2) },
}))
