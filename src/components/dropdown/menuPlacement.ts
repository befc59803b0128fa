import { s } from '../../app/layout/sizes'
import type { Rect } from '../../focus/moving/nearest'

type Size = { width: number; height: number }

/**
 * Where the menu opens: under the toggle, their right edges in line. A menu that finds no room there opens above, if
 * there is more; it never reaches over the window's edge.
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
