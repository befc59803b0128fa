import { type TextProps, Text as ThemelessText } from '../../focus/primitives'
import { textStyle } from '../../styles/textStyle'

/**
 * A text in the application's font. Inside a control that changes its text colour with the focus, it takes that colour.
 */
export const Text = ({ style, ...props }: TextProps) => <ThemelessText {...props} style={textStyle(style)} />
