/*
 * Joins the parts into one line of text and renders nothing when that line is empty, so callers
 * needn't check for missing parts.
 */
import { Text } from '../../components/texts/Text'
import type { Style } from '../../focus/primitives'
import { buildMetaLine, type MetaPart } from './metaLine'

type Props = { parts: readonly MetaPart[]; style?: Style; color?: string; numberOfLines?: number; testID?: string }

export function MetaText({ parts, style, color, ...text }: Props) {
  const line = buildMetaLine(parts)
  if (!line) return null
  return (
    <Text {...text} style={[color !== undefined && { color }, style]}>
      {line}
    </Text>
  )
}
