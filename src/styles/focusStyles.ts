// How an element of the theme shows that it has the focus.
import { isHandheld } from '../app/device/platform'
import { s } from '../app/layout/sizes'
import { appStore } from '../app/stores/appStore'
import type { ThemeDescriptor } from '../schemas/descriptor'
import { isVisibleColor } from './colors'
import { type NumericMeasures, parseMeasures } from './measures'
import { memoized } from './memoized'

type ThemeFocus = NonNullable<ThemeDescriptor['focus']>
type Block = NonNullable<ThemeFocus['rails']>
type StoredState = NonNullable<Block['focus']>

export type FocusState = NumericMeasures<StoredState>

export type ThemeFocusStyle = {
  element?: string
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

/** A viewer would be lost where nothing shows the focus. Under a finger nothing does. */
function isSeen(type: string, focus: FocusState, isTile: boolean): boolean {
  const grows = focus.scale !== 1
  const hasBorder = isVisibleColor(focus.borderColor)
  const isFilled = !isTile && isVisibleColor(focus.backgroundColor)
  switch (type) {
    case 'scale':
      return grows
    case 'scale_with_border':
      return grows || (hasBorder && !!focus.borderWidth)
    case 'border':
      return hasBorder
    case 'background':
      return isFilled
    case 'background_with_border':
      return isFilled || hasBorder
    default:
      return false
  }
}

/** In the first of these colours that can be seen, or else in the theme's. */
export const focusFrame = (borderWidth = 0, ...colors: (string | undefined)[]) => ({
  borderColor: colors.find(isVisibleColor) ?? (appStore.getState().application.theme?.colors?.[0]?.color || '#ffffff'),
  borderWidth: Math.max(borderWidth, s(2)),
})

const resolveFocusStyles = memoized(
  (block: Block, override: FocusOverrides['rails'], isTile: boolean): ThemeFocusStyle => {
    const stored: FocusState = parseMeasures(block.focus ?? {})
    const type = override?.type || block.type || ''
    const focus = { ...stored, borderWidth: s(stored.borderWidth ?? 0), ...overriding(override?.focus) }
    const frame = focusFrame(focus.borderWidth, focus.backgroundColor, focus.borderColor)
    return {
      element: block.element,
      ...(isHandheld() || isSeen(type, focus, isTile)
        ? { type, focus }
        : { type: type === 'background' ? 'background_with_border' : 'border', focus: { ...focus, ...frame } }),
      blur: { ...(block.blur ? parseMeasures(block.blur) : AT_REST), ...overriding(override?.blur) },
      focusBorderHeight: isHandheld() ? 0 : (stored.borderWidth ?? 0),
    }
  },
)

/** The focus' colour for texts is meant for the ground that comes with the focus. */
export const focusedTextColor = ({ type, focus }: { type?: string; focus?: FocusState }): string | undefined =>
  type?.startsWith('background') && isVisibleColor(focus?.backgroundColor) ? focus?.textColor : undefined

/** The fields that an override sets. */
function overriding(state: StoredState | undefined): FocusState {
  const { duration, borderColor, borderWidth, backgroundColor } = parseMeasures(state ?? {}) as FocusState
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
  const isTile = key === 'rails' || key === 'grids'
  const missing = isTile ? DEFAULT_TILE_BLOCK : DEFAULT_BLOCK
  return resolveFocusStyles(stored?.type ? stored : missing, key === 'rails' ? overrides?.rails : undefined, isTile)
}

export const useFocusStyles = ({ elementType, overrides }: { elementType: string; overrides?: FocusOverrides }) =>
  getFocusStylesWithOverride(elementType, overrides)

/** In design units, at each side: a wider tile would reach its neighbour's texts or, as the first one, the menu. */
const MOST_GROWTH = 10

/**
 * Under a finger the focus only remembers what was tapped. That doesn't grow: it would stand over its texts. Texts on a
 * picture keep their colour, as it covers the ground that comes with the focus.
 */
export const tileFocusStyle = memoized((styles: ThemeFocusStyle, width: number, hasPicture = true): ThemeFocusStyle => {
  const focus = { ...styles.focus, textColor: hasPicture ? undefined : styles.focus.textColor }
  return isHandheld()
    ? { ...styles, focus: { ...focus, scale: 1 } }
    : { ...styles, focus, mostScale: 1 + (2 * s(MOST_GROWTH)) / width }
})
