import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { Text } from '../../../kit/components/texts/Text'
import { type Style, View } from '../../../kit/focus/primitives'
import { legibleColorOnTag } from '../../../kit/styles/contrast'
import { tagLabel } from '../tags/programTag'
import { getStatusColor, getTagStyles, tagColors } from '../tags/styles'

type Props = { label: string; style?: Style; testID?: string }

export function RecordingBadge({ label, style, testID = 'recording_badge' }: Props) {
  const { color, radius } = getTagStyles()
  const backgroundColor = getStatusColor('recordings') || '#DC143C'
  const box = {
    ...tagColors(backgroundColor),
    backgroundColor,
    borderRadius: radius / 2,
    paddingHorizontal: s(3),
    paddingVertical: s(2),
  }
  return (
    <View testID={testID} style={[box, style]}>
      <Text
        testID={`${testID}_text`}
        style={{
          color: legibleColorOnTag(backgroundColor, color),
          fontSize: getFontSize('text-xs'),
          fontWeight: 'bold',
        }}
      >
        {label}
      </Text>
    </View>
  )
}

/** The status of a recording, in the upper right corner of an image. */
export const RecordingStatusBadge = ({ status, testID }: { status: string; testID: string }) => (
  <RecordingBadge label={tagLabel(status)} style={{ position: 'absolute', top: s(5), right: s(5) }} testID={testID} />
)
