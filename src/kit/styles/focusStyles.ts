// The style in which each element of the theme shows that it has the focus.
import { isHandheld } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'
import { appStore } from '../../base/app/stores/appStore'
import type { ThemeDescriptor } from '../../base/schemas/descriptor'
import { isMostlyOpaque, isVisibleColor } from './colors'
import { legibleColorOn } from './contrast'
import { type NumericMeasures, parseMeasures } from './measures'
import { memoized } from './memoized'
import { legibleColorOnPage } from './pageColors'

type ThemeFocus = NonNullable<ThemeDescriptor['focus']>
type Block = NonNullable<ThemeFocus['rails']>
type StoredState = NonNullable<Block['focus']>

export type FocusStateStyle = NumericMeasures<StoredState>

export type ThemeFocusStyle = {
  element?: string
  type: string
  /** `borderWidth` is already scaled to the layout. */
  focus: FocusStateStyle
  blur: FocusStateStyle
  /** The theme's width of the focus border, in design units; 0 on phones and tablets. */
  focusBorderHeight: number
  /** The largest scale that a focused tile may grow to. */
  maxScale?: number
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

const AT_REST: FocusStateStyle = { borderWidth: 0, backgroundColor: 'transparent' }

const DEFAULT_BLOCK: Block = {
  element: '',
  type: 'background',
  focus: { duration: 150, borderColor: '#000000', borderWidth: 0, backgroundColor: '#999999' },
  blur: AT_REST,
}

/** By default, tiles show the focus by growing. */
const DEFAULT_TILE_BLOCK: Block = { ...DEFAULT_BLOCK, type: 'scale' }

function isFocusVisible(type: string, focus: FocusStateStyle, isTile: boolean): boolean {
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

/** A border in the first of these colours that is visible, or else in the theme's colour or white. */
export const focusBorder = (borderWidth = 0, ...colors: (string | undefined)[]) => ({
  borderColor: colors.find(isVisibleColor) ?? (appStore.getState().application.theme?.colors?.[0]?.color || '#ffffff'),
  borderWidth: Math.max(borderWidth, s(2)),
})

const resolveFocusStyles = memoized(
  (block: Block, override: FocusOverrides['rails'], isTile: boolean): ThemeFocusStyle => {
    const stored: FocusStateStyle = parseMeasures(block.focus ?? {})
    const type = override?.type || block.type || ''
    const focus = { ...stored, borderWidth: s(stored.borderWidth ?? 0), ...overriddenFields(override?.focus) }
    const border = focusBorder(focus.borderWidth, focus.backgroundColor, focus.borderColor)
    return {
      element: block.element,
      ...(isHandheld() || isFocusVisible(type, focus, isTile)
        ? { type, focus }
        : { type: type === 'background' ? 'background_with_border' : 'border', focus: { ...focus, ...border } }),
      blur: { ...(block.blur ? parseMeasures(block.blur) : AT_REST), ...overriddenFields(override?.blur) },
      focusBorderHeight: isHandheld() ? 0 : (stored.borderWidth ?? 0),
    }
  },
)

/** The theme's text colour for a focused element, or another one if that isn't legible on the background behind it. */
export function focusedTextColor(
  { type, focus }: { type?: string; focus?: FocusStateStyle },
  background?: string,
): string | undefined {
  if (!focus?.textColor) return undefined
  const filling = type?.startsWith('background') ? focus.backgroundColor : undefined
  const behind = [filling, background].find(isMostlyOpaque)
  return behind ? legibleColorOn(behind, focus.textColor, 'chosen') : legibleColorOnPage(focus.textColor)
}

function overriddenFields(state: StoredState | undefined): FocusStateStyle {
  const { duration, borderColor, borderWidth, backgroundColor } = parseMeasures(state ?? {}) as FocusStateStyle
  return {
    ...(duration !== undefined && { duration }),
    ...(borderColor !== undefined && { borderColor }),
    ...(borderWidth !== undefined && { borderWidth: s(borderWidth) }),
    ...(backgroundColor !== undefined && { backgroundColor }),
  }
}

/** For menu entries: their lists would clip a growing one. */
const WITHOUT_GROWTH = { type: 'border' }

export function getFocusStylesWithOverride(elementType: string, overrides?: FocusOverrides): ThemeFocusStyle {
  const key = BLOCKS.get(elementType)
  const stored = key && appStore.getState().application.theme?.focus?.[key]
  const isTile = key === 'rails' || key === 'grids'
  const isClipped = (key === 'navigators' || key === 'menus') && stored?.type === 'scale_with_border'
  const defaultBlock = isTile ? DEFAULT_TILE_BLOCK : DEFAULT_BLOCK
  return resolveFocusStyles(
    stored?.type ? stored : defaultBlock,
    key === 'rails' ? overrides?.rails : isClipped ? WITHOUT_GROWTH : undefined,
    isTile,
  )
}

export const useFocusStyles = ({ elementType, overrides }: { elementType: string; overrides?: FocusOverrides }) =>
  getFocusStylesWithOverride(elementType, overrides)

/** How far a focused tile may grow to the left and right, in design units. */
const MAX_GROWTH = 10

/** The focus style of a tile, which doesn't grow on phones and tablets. */
export const tileFocusStyle = memoized(
  (styles: ThemeFocusStyle, width: number): ThemeFocusStyle =>
    isHandheld()
      ? { ...styles, focus: { ...styles.focus, scale: 1 } }
      : { ...styles, maxScale: 1 + (2 * s(MAX_GROWTH)) / width },
)
