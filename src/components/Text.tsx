import { Text as PlainText, type TextProps } from '../focus/primitives'
import { textStyle } from '../styles/textStyle'

/** The text of all controls and screens, in the font and focus colour of the theme. */
export const Text = ({ style, ...props }: TextProps) => <PlainText {...props} style={textStyle(style)} />
