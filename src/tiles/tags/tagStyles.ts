// The look that all tags share, from the theme and from what an element sets in its place.
import { appStore, useAppStore } from '../../app/stores/appStore'
import type { ThemeDescriptor } from '../../schemas/descriptor'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { memoized } from '../../styles/memoized'

export type TagOverrides = NonNullable<RailDescriptor['override']>['tags']
/** An element of the descriptor, as far as its tags go. */
export type TagStyling = { override?: { tags?: TagOverrides } }

/** Tags are drawn with half of `radius`, unscaled. */
export type TagStyle = { background: string; color: string; radius: number }

const tagStyle = memoized(
  (tags: ThemeDescriptor['tags'], own: TagOverrides): TagStyle => ({
    background: own?.background_color || tags?.background || '#333333',
    color: own?.text_color || tags?.color || '#ffffff',
    radius: Number(own?.radius) || Number(tags?.radius ?? 4),
  }),
)

const theme = () => appStore.getState().application.theme

export const getTagStyles = (overrides?: TagOverrides) => tagStyle(theme()?.tags, overrides)

export const useTagStyles = ({ overrides }: { overrides?: TagOverrides } = {}) =>
  tagStyle(
    useAppStore(state => state.application.theme?.tags),
    overrides,
  )

export const getStatusColor = (status: 'live' | 'replay' | 'recordings') =>
  theme()?.metatags?.content_status_colors?.[status]

export function getTypeColor(key: string): string | undefined {
  const colors: Record<string, string | undefined> = theme()?.metatags?.content_type_colors ?? {}
  return Object.hasOwn(colors, key) ? colors[key] : undefined
}
