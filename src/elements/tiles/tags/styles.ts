// The styles of tags: those of the theme, unless an element overrides them.
import { appStore, useAppStore } from '../../../base/app/stores/appStore'
import type { ThemeDescriptor } from '../../../base/schemas/descriptor'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import type { StyleRecord } from '../../../kit/focus/style'
import { isMostlyOpaque } from '../../../kit/styles/colors'
import { legibleColorOn } from '../../../kit/styles/contrast'
import { getFocusStylesWithOverride } from '../../../kit/styles/focusStyles'
import { memoized } from '../../../kit/styles/memoized'
import { pageColors } from '../../../kit/styles/pageColors'

export type TagOverrides = NonNullable<RailDescriptor['override']>['tags']
/** The field of a descriptor's element that tags use. */
export type TagStyling = { override?: { tags?: TagOverrides } }

/** Most tags use half of `radius` as their border radius. */
export type TagStyle = { background: string; color: string; radius: number }

const tagStyle = memoized(
  (tags: ThemeDescriptor['tags'], overrides: TagOverrides): TagStyle => ({
    background: overrides?.background_color || tags?.background || '#333333',
    color: overrides?.text_color || tags?.color || '#ffffff',
    radius: Number(overrides?.radius) || Number(tags?.radius ?? 4),
  }),
)

const theme = () => appStore.getState().application.theme

export const getTagStyles = (overrides?: TagOverrides) => tagStyle(theme()?.tags, overrides)

export const useTagStyles = ({ overrides }: { overrides?: TagOverrides } = {}) =>
  tagStyle(
    useAppStore(state => state.application.theme?.tags),
    overrides,
  )

/** The text colour and the CSS variables for the content of a tag with this background. */
export const tagColors = (background: string | undefined): StyleRecord =>
  resolveTagColors(
    background,
    getFocusStylesWithOverride('Rails').focus.textColor,
    getFocusStylesWithOverride('Grids').focus.textColor,
  )

const resolveTagColors = memoized((background: string | undefined, ...focusColors: (string | undefined)[]) => {
  const colors = pageColors(background)
  if (!isMostlyOpaque(background)) return colors
  const isLegible = focusColors.every(color => !color || legibleColorOn(background, color, 'chosen') === color)
  return isLegible ? colors : ({ ...colors, '--content-color': 'initial' } as StyleRecord)
})

export const getStatusColor = (status: 'live' | 'replay' | 'recordings') =>
  theme()?.metatags?.content_status_colors?.[status]

export function getTypeColor(key: string): string | undefined {
  const colors: Record<string, string | undefined> = theme()?.metatags?.content_type_colors ?? {}
  return Object.hasOwn(colors, key) ? colors[key] : undefined
}
