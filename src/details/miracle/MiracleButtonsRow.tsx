/*
 * Draws the buttons of a title in two focusable rows, the primary ones above the secondary. The
 * page's actions first pass through the trailer hook, which returns the handlers and the sound
 * preview; together with the viewer's progress these go to the hook that decides on the entries.
 * Both rows draw their entries with the same function, and if there are none at all, an empty view
 * takes their place.
 */
import { memo } from '../../app/layout/layoutMemo'
import { s } from '../../app/layout/sizes'
import { FocusGroup } from '../../focus/FocusGroup'
import { View } from '../../focus/primitives'
import { useFirstFocusToken } from '../../rails/useFirstFocusToken'
import type { ContentItem } from '../../schemas/contentItem'
import type { DetailsButtonEntry } from '../buttons/buttonEntry'
import { EntryButton } from '../buttons/EntryButton'
import { useDetailsButtons } from '../buttons/useDetailsButtons'
import { useDetailsProgress } from '../buttons/useDetailsProgress'
import type { DetailsActionHandlers } from '../core/detailsActions'
import type { DetailsRowProps } from '../rows/rowProps'
import { useTrailerButtons } from '../trailer/useTrailerButtons'

type Props = DetailsRowProps & { channel?: ContentItem; actions: DetailsActionHandlers }

/**
 * The two keys link the rows: each row carries one as its own and names the other as its
 * neighbour, so they must stay distinct.
 */
const PRIMARY = 'miracle-primary-buttons'
const SECONDARY = 'miracle-secondary-buttons'
/** A longer label is cut, or the text beside it would have no room. In design units. */
const WIDEST = 345
const ROW = { flexDirection: 'row', alignItems: 'center' } as const

/** What can be done with a title: the main actions, and under them the others. */
export const MiracleButtonsRow = memo(function MiracleButtonsRow(props: Props) {
  const { item, type, seasonIndex, channel, styling, actions } = props
  // Has to come before `useDetailsButtons`, which takes both results.
  const { handlers, preview } = useTrailerButtons(actions, styling)
  const progress = useDetailsProgress(item, type, channel)
  const { primaryButtons, secondaryButtons } = useDetailsButtons({
    item,
    type,
    channel,
    progress,
    handlers,
    preview,
    selectedSeasonIndex: seasonIndex,
  })
  // Called before the early return, since hooks can't be skipped in a render. Both rows share the
  // one token.
  const firstFocus = useFirstFocusToken()
  if (primaryButtons.length + secondaryButtons.length === 0) return <View testID="miracle_buttons_empty" />

  // Only primary buttons may shrink, so a long label gives way within the row's greatest width
  // while the other variants keep their size.
  const draw = (entry: DetailsButtonEntry) => (
    <EntryButton
      key={entry.key}
      entry={entry}
      styling={styling}
      firstFocus={firstFocus}
      badgeTestID={`miracle_${type}_payperview_badge`}
      style={{ flexShrink: entry.variant === 'primary' ? 1 : 0 }}
    />
  )
  // The upper group is drawn even when it has no buttons. The lower one then names no neighbour
  // above, so that focus isn't sent to an empty row.
  return (
    <View testID="miracle_buttons_container" style={{ alignItems: 'center' }}>
      <FocusGroup
        testID="miracle_primary_button"
        focusKey={PRIMARY}
        nextFocusLeft="side-menu"
        nextFocusDown={SECONDARY}
        style={{ ...ROW, maxWidth: s(WIDEST), marginBottom: s(6) }}
      >
        {primaryButtons.map(draw)}
      </FocusGroup>
      <FocusGroup
        testID="miracle_secondary_buttons"
        focusKey={SECONDARY}
        nextFocusLeft="side-menu"
        nextFocusUp={primaryButtons.length > 0 ? PRIMARY : undefined}
        style={{ ...ROW, flexWrap: 'wrap' }}
      >
        {secondaryButtons.map(draw)}
      </FocusGroup>
    </View>
  )
})
