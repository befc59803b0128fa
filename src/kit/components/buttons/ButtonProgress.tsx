/*
 * Draws a rounded progress bar as a fill on top of a track that covers the whole frame.
 * Percentages above 100 are cut off.
 */
import { StyleSheet, View } from '../../focus/primitives'
import type { Style } from '../../focus/style'
import './ButtonProgress.css'

type Props = { percent: number; height: number; track: string; fill: string | undefined; style?: Style }

export function ButtonProgress({ percent, height, track, fill, style }: Props) {
  // Where `--content-color` is set, it replaces the theme colours of both track and fill.
  const barColor = (themeColor: string | undefined) => ({ backgroundColor: `var(--content-color, ${themeColor})` })
  return (
    <View style={[{ height, borderRadius: height, overflow: 'hidden' }, style]}>
      <View className="button-progress-track" style={[StyleSheet.absoluteFill, barColor(track)]} />
      <View style={[{ height, borderRadius: height, width: `${Math.min(percent, 100)}%` }, barColor(fill)]} />
    </View>
  )
}
