import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { useFirstFocusToken } from '../../../elements/rails/useFirstFocusToken'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { DetailsPageButton } from '../buttons/DetailsPageButton'
import type { DetailsButtonEntry } from '../buttons/entry'
import { useDetailsButtons } from '../buttons/useDetailsButtons'
import { useDetailsProgress } from '../buttons/useDetailsProgress'
import type { DetailsActionHandlers } from '../core/actions'
import type { DetailsRowProps } from '../rows/rowProps'
import { useTrailerButtons } from '../trailer/useTrailerButtons'

type Props = DetailsRowProps & { channel?: ContentItem; actions: DetailsActionHandlers }

const PRIMARY = 'miracle-primary-buttons'
const SECONDARY = 'miracle-secondary-buttons'
/** Maximum width of the primary buttons, in design units. */
const MAX_PRIMARY_WIDTH = 345
const ROW = { flexDirection: 'row', alignItems: 'center' } as const

/** The buttons of a title: primary ones above, secondary ones below. */
export const MiracleButtonsRow = memo(function MiracleButtonsRow(props: Props) {
  const { item, type, seasonIndex, channel, styling, actions } = props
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
  const firstFocus = useFirstFocusToken()
  if (primaryButtons.length + secondaryButtons.length === 0) return <View testID="miracle_buttons_empty" />

  const renderButton = (entry: DetailsButtonEntry) => (
    <DetailsPageButton
      key={entry.key}
      entry={entry}
      styling={styling}
      firstFocus={firstFocus}
      badgeTestID={`miracle_${type}_payperview_badge`}
      style={{ flexShrink: entry.variant === 'primary' ? 1 : 0 }}
    />
  )
  return (
    <View testID="miracle_buttons_container" style={{ alignItems: 'center' }}>
      <FocusGroup
        testID="miracle_primary_button"
        focusKey={PRIMARY}
        nextFocusLeft="side-menu"
        nextFocusDown={SECONDARY}
        style={{ ...ROW, maxWidth: s(MAX_PRIMARY_WIDTH), marginBottom: s(6) }}
      >
        {primaryButtons.map(renderButton)}
      </FocusGroup>
      <FocusGroup
        testID="miracle_secondary_buttons"
        focusKey={SECONDARY}
        nextFocusLeft="side-menu"
        nextFocusUp={primaryButtons.length > 0 ? PRIMARY : undefined}
        style={{ ...ROW, flexWrap: 'wrap' }}
      >
        {secondaryButtons.map(renderButton)}
      </FocusGroup>
    </View>
  )
})
