import type { ContentItem } from '../../../../base/schemas/contentItem'
import { StyleSheet, View } from '../../../../kit/focus/primitives'
import type { DetailsSubject } from '../rowProps'
import { BackgroundImageNew } from './BackgroundImageNew'

type Props = DetailsSubject & { channel?: ContentItem; image?: string }

export const ProgramBackdrop = (backdrop: Props) => (
  <View style={[StyleSheet.absoluteFill, { backgroundColor: '#000000' }]}>
    <BackgroundImageNew {...backdrop} />
  </View>
)
