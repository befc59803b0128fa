/*
 * Draws a focusable note with an icon and a short translated text. `isWatchlist` selects the icon,
 * the text and the test ID together, and the remaining container props go to the surrounding focus
 * group. The theme colours the badge behind the icon, while the caller's `color` is used for the
 * text.
 */
import { faClock } from '@fortawesome/free-solid-svg-icons/faClock'
import { faListCheck } from '@fortawesome/free-solid-svg-icons/faListCheck'
import { isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { a11yProps } from '../../../base/app/testId'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import type { ContainerProps } from '../../../kit/focus/containers'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { View } from '../../../kit/focus/primitives'
import { isVisibleColor } from '../../../kit/styles/colors'
import { getFocusStylesWithOverride } from '../../../kit/styles/focusStyles'

/**
 * `color` also replaces the icon and border colours where the theme or the focus style supplies
 * none.
 */
type Props = ContainerProps & { isWatchlist: boolean; color: string }

/**
 * Enlarges the note by 5 percent. Outside televisions this is the whole focus effect.
 */
const growing = { type: 'scale', scale: 1.05, perfExempt: true }
/**
 * Shared by the group, the pressable and the badge. `as const` keeps the literal types that the
 * style properties require.
 */
const centred = { alignItems: 'center', justifyContent: 'center' } as const

/** A focusable note in place of a rail's tiles. */
export function EmptyRail({ isWatchlist, color, ...focus }: Props) {
  const translate = useTranslation()
  // Undefined without a selected theme. The badge then has no fill and the icon takes `color`.
  const backgroundColor = useAppStore(state => state.application.theme?.selected?.navigators?.background_color)
  // On a badge, the icon is black. Without one, black would be invisible on a dark page.
  const iconColor = backgroundColor && isVisibleColor(backgroundColor) ? '#000000' : color
  // On a television, a border also shows the focus, because slightly larger text alone is hardly visible.
  const { borderColor, borderWidth } = getFocusStylesWithOverride('Rails').focus
  // Scale and border run together on a television. `color` steps in if the focus style has no
  // border colour, so the border is still drawn in a colour.
  const animator = isTV() ? [growing, { type: 'border', borderColor: borderColor || color, borderWidth }] : growing
  return (
    <FocusGroup {...focus} style={centred}>
      <FocusPressable
        {...a11yProps(['rail', isWatchlist ? 'watchlist' : 'favorites', 'empty'])}
        focusOptions={{ animator }}
        style={{ ...centred, padding: s(24), borderRadius: s(8) }}
      >
        <View style={{ ...centred, width: s(30), height: s(30), borderRadius: s(24), backgroundColor }}>
          <Icon icon={isWatchlist ? faClock : faListCheck} color={iconColor} size={getFontSize('text-2xl')} />
        </View>
        <Text testID="rail_no_content_text" style={{ marginTop: s(8), color, fontSize: getFontSize('text-sm') }}>
          {translate(isWatchlist ? 'jump_back' : 'keep_track_of_saved_content')}
        </Text>
      </FocusPressable>
    </FocusGroup>
  )
}
