// How an element of the theme shows that it has the focus.
import { isHandheld, isPhone, isTablet } from '../app/device/platform'
import { s } from '../app/layout/sizes'
import { appStore } from '../app/stores/appStore'
import type { ThemeDescriptor } from '../schemas/descriptor'
import { type Measured, measured } from './measures'
import { memoized } from './memoized'

type ThemeFocus = NonNullable<ThemeDescriptor['focus']>
type Block = NonNullable<ThemeFocus['rails']>
type StoredState = NonNullable<Block['focus']>

export type FocusState = Measured<StoredState>

export type ThemeFocusStyle = {
  element?: string
  /** "scale", "scale_with_border", "border", "background" or "background_with_border"; others show nothing. */
  type: string
  /** Its `borderWidth` is scaled. */
  focus: FocusState
  blur: FocusState
  /** What the border takes from a tile's picture, in design units. */
  focusBorderHeight: number
  /** What it grows to at most. */
  mostScale?: number
}

/** An element's own `override.focus`. Only its entry for rails has an effect, and only on rails. */
type FocusOverrides = { rails?: { type?: string; focus?: StoredState; blur?: StoredState } }

const BLOCKS = new Map<string, keyof ThemeFocus>([
  ['Dropdowns', 'dropdowns'],
  ['Buttons', 'buttons'],
  ['Menus', 'menus'],
  ['Rails', 'rails'],
  ['Grids', 'grids'],
  ['Inputs', 'inputs'],
  ['Navigators', 'navigators'],
  ['Players', 'players'],
])

const AT_REST: FocusState = { borderWidth: 0, backgroundColor: 'transparent' }

const DEFAULT_BLOCK: Block = {
  element: '',
  type: 'background',
  focus: { duration: 150, borderColor: '#000000', borderWidth: 0, backgroundColor: '#999999' },
  blur: AT_REST,
}

/** The picture of a tile hides its background. */
const DEFAULT_TILE_BLOCK: Block = { ...DEFAULT_BLOCK, type: 'scale' }

const resolveFocusStyles = memoized((block: Block, override: FocusOverrides['rails']): ThemeFocusStyle => {
  const focus: FocusState = measured(block.focus ?? {})
  return {
    element: block.element,
    type: override?.type || block.type || '',
    focus: { ...focus, borderWidth: s(focus.borderWidth ?? 0), ...overriding(override?.focus) },
    blur: { ...(block.blur ? measured(block.blur) : AT_REST), ...overriding(override?.blur) },
    focusBorderHeight: isPhone() || isTablet() ? 0 : (focus.borderWidth ?? 0),
  }
})

/** The fields that an override sets. */
function overriding(state: StoredState | undefined): FocusState {
  const { duration, borderColor, borderWidth, backgroundColor } = measured(state ?? {}) as FocusState
  return {
    ...(duration !== undefined && { duration }),
    ...(borderColor !== undefined && { borderColor }),
    ...(borderWidth !== undefined && { borderWidth: s(borderWidth) }),
    ...(backgroundColor !== undefined && { backgroundColor }),
  }
}

/** The same theme and overrides give the identical record. */
export function getFocusStylesWithOverride(elementType: string, overrides?: FocusOverrides): ThemeFocusStyle {
  const key = BLOCKS.get(elementType)
  const stored = key && appStore.getState().application.theme?.focus?.[key]
  // A viewer would be lost where nothing shows the focus: a block that doesn't say how counts as missing.
  const missing = key === 'rails' || key === 'grids' ? DEFAULT_TILE_BLOCK : DEFAULT_BLOCK
  return resolveFocusStyles(stored?.type ? stored : missing, key === 'rails' ? overrides?.rails : undefined)
}

export const useFocusStyles = ({ elementType, overrides }: { elementType: string; overrides?: FocusOverrides }) =>
  getFocusStylesWithOverride(elementType, overrides)

/** In design units, at each side: a wider tile would reach its neighbour's texts or, as the first one, the menu. */
const MOST_GROWTH = 10

/** Under a finger the focus only remembers what was tapped. That doesn't grow: it would stand over its texts. */
export const tileFocus = memoized(
  (styles: ThemeFocusStyle, width: number): ThemeFocusStyle =>
    isHandheld()
      ? { ...styles, focus: { ...styles.focus, scale: 1 } }
      : { ...styles, mostScale: 1 + (2 * s(MOST_GROWTH)) / width },
)
