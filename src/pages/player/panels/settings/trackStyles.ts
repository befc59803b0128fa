// The subtitle sizes and colours that a viewer can choose.
import type { TrackStyle } from '../../../../services/player/media/subtitles'

export type StyleOption = { name: string; fields: Partial<TrackStyle> }

export const SUBTITLE_SIZES: readonly StyleOption[] = [
  { name: 'small', fields: { fontSize: '75%' } },
  { name: 'medium', fields: { fontSize: '100%' } },
  { name: 'large', fields: { fontSize: '150%' } },
]

export const SUBTITLE_PRESETS: readonly StyleOption[] = [
  { name: 'dropshadow', fields: { backgroundColor: 'transparent', fontColor: '#ffffff', edgeStyle: 'dropshadow' } },
  { name: 'dark', fields: { backgroundColor: '#00000060', fontColor: '#ffffff', edgeStyle: 'none' } },
  { name: 'contrast', fields: { backgroundColor: '#999999', fontColor: '#ffffff', edgeStyle: 'raised' } },
  { name: 'light', fields: { backgroundColor: '#ffffff', fontColor: '#000000', edgeStyle: 'none' } },
]

/**
 * A preset is selected if its background colour matches. For "dropshadow" the shadow must match too, because other
 * styles may also have a transparent background.
 */
export function isSelectedStyle({ fields }: StyleOption, style: TrackStyle): boolean {
  if (fields.fontSize) return fields.fontSize === style.fontSize
  return (
    fields.backgroundColor === style.backgroundColor &&
    (fields.edgeStyle !== 'dropshadow' || style.edgeStyle === 'dropshadow')
  )
}
