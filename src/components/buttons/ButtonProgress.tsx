/*
 * Draws a rounded track with a bar over it, whose width is the watched share.
 */
import { StyleSheet, View } from '../../focus/primitives'
import type { Style } from '../../focus/style'
import './ButtonProgress.css'

type Props = { percent: number; height: number; track: string; fill: string | undefined; style?: Style }

/** How far a title was watched, under the label of a button. */
export function ButtonProgress({ percent, height, track, fill, style }: Props) {
  // A `--content-color` inherited from an element around it replaces both colours.
  const color = (own: string | undefined) => ({ backgroundColor: `var(--content-color, ${own})` })
  // Only the upper end is capped: 40 fills 40%, 130 fills 100%.
  return (
    <View style={[{ height, borderRadius: height, overflow: 'hidden' }, style]}>
      <View className="button-progress-track" style={[StyleSheet.absoluteFill, color(track)]} />
      <View style={[{ height, borderRadius: height, width: `${Math.min(percent, 100)}%` }, color(fill)]} />
    </View>
  )
}
