import { s } from '../../../base/app/layout/sizes'
import type { Rect } from '../../focus/moving/nearest'

type Size = { width: number; height: number }

/**
 * The rectangle of an open menu: below its button, or above it if the menu doesn't fit below and there is more space
 * above.
 */
export function menuPlacement(toggle: Rect, window: Size, menu: Size) {
  const gap = s(5)
  const below = window.height - toggle.bottom - 2 * gap
  const above = toggle.top - 2 * gap
  const opensUp = menu.height > below && above > below
  const height = Math.min(menu.height, opensUp ? above : below)
  return {
    left: Math.max(gap, toggle.right - menu.width),
    top: opensUp ? toggle.top - gap - height : toggle.bottom + gap,
    width: menu.width,
    height,
  }
}
