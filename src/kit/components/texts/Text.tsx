import { type TextProps, Text as ThemelessText } from '../../focus/primitives'
import { textStyle } from '../../styles/textStyle'

/** A text in the application's font. */
export const Text = ({ style, ...props }: TextProps) => <ThemelessText {...props} style={textStyle(style)} />
