import { type TextProps, Text as ThemelessText } from '../../focus/primitives'
import { textStyle } from '../../styles/textStyle'

/** The text of controls and pages, in the font and focus colour of the theme. */
export const Text = ({ style, ...props }: TextProps) => <ThemelessText {...props} style={textStyle(style)} />
