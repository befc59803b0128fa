import { type StyleRecord, View } from '../../focus/primitives'
import { Text } from '../texts/Text'

type Props = { text: string; placeholder?: string; placeholderColor?: string; hasCursor?: boolean; style: StyleRecord }

/** The text of a field on a television. If it is too long, its end is visible. */
export function FieldText({ text, placeholder, placeholderColor, hasCursor, style }: Props) {
  return (
    <View style={{ flex: 1, flexDirection: 'row', justifyContent: 'flex-end', overflow: 'hidden' }}>
      {text || hasCursor ? (
        <Text
          testID="input_text_label"
          className={hasCursor ? 'field-cursor' : undefined}
          style={[style, { flexShrink: 0, marginRight: 'auto', whiteSpace: 'pre' }]}
        >
          {text}
        </Text>
      ) : (
        <Text
          testID="input_placeholder_text_label"
          className="field-placeholder"
          numberOfLines={1}
          style={[style, { flex: 1, color: placeholderColor }]}
        >
          {placeholder}
        </Text>
      )}
    </View>
  )
}
