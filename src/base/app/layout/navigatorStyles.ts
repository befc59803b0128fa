// Margins and rounded corners of the menu bars on this device, from the descriptor.

import type { AppDescriptor } from '../../schemas/descriptor'
import { isPhone, isTablet, isTV, isWeb } from '../device/platform'
import { appStore } from '../stores/appStore'
import { s } from './sizes'

type Navigators = AppDescriptor['navigators']
export type NavigatorStyling = NonNullable<NonNullable<Navigators>['television']>
type BarRole = 'top' | 'bottom' | 'left'

const FIELDS = [
  'margin_top',
  'margin_right',
  'margin_bottom',
  'margin_left',
  'radius_tl',
  'radius_tr',
  'radius_br',
  'radius_bl',
] as const
type StyleBlock = Record<(typeof FIELDS)[number], number>

export function getNavigatorStyling(navigators: Navigators): NavigatorStyling | undefined {
  if (isWeb()) return navigators?.browser
  if (isTablet()) return navigators?.tablet
  if (isPhone()) return navigators?.mobile
  return isTV() ? navigators?.television : undefined
}

const BLOCK_KEYS = {
  top: ['top_menu', 'top_left_menu'],
  bottom: ['bottom_menu'],
  left: ['left_menu', 'bottom_menu'],
} as const

export function resolveNavigatorStyleBlock(navigators: Navigators, role: BarRole): StyleBlock | null {
  const styling = getNavigatorStyling(navigators)
  for (const blocks of role === 'top' ? [styling?.styles_top, styling?.styles] : [styling?.styles]) {
    if (!blocks) continue
    const key = BLOCK_KEYS[role].find(name => blocks[name])
    const all = Object.values(blocks)
    // If there is only one style block, it applies to the bar, whatever the block's name is.
    const block = key ? blocks[key] : all.length === 1 ? all[0] : undefined
    if (block) return Object.fromEntries(FIELDS.map(name => [name, distance(block[name])])) as StyleBlock
  }
  return null
}

const distance = (value: unknown): number => {
  const number = Number(value)
  return Number.isFinite(number) && number > 0 ? number : 0
}

const ATTACHED = {
  margins: { top: 0, right: 0, bottom: 0, left: 0 },
  radiusStyle: {},
  floatV: 0,
  floatH: 0,
  isFloated: false,
}

export function getNavigatorFloatStyles({ role }: { role: BarRole }) {
  const block = resolveNavigatorStyleBlock(appStore.getState().application.navigators, role)
  if (!block) return ATTACHED
  const floatV = role === 'left' ? 0 : s(role === 'top' ? block.margin_top : block.margin_bottom)
  const floatH = role === 'left' ? s(block.margin_left) : 0
  return {
    margins: {
      top: role === 'bottom' ? 0 : s(block.margin_top),
      right: role === 'left' ? 0 : s(block.margin_right),
      bottom: role === 'top' ? 0 : s(block.margin_bottom),
      left: s(block.margin_left),
    },
    radiusStyle: {
      borderTopLeftRadius: s(block.radius_tl),
      borderTopRightRadius: s(block.radius_tr),
      borderBottomRightRadius: s(block.radius_br),
      borderBottomLeftRadius: s(block.radius_bl),
    },
    floatV,
    floatH,
    isFloated: floatV > 0 || floatH > 0,
  }
}
