// The buttons of a portrait page: primary ones at full width, the others below.
import { useMemo } from 'react'
import { getContentInset } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { DownloadButton } from '../../../elements/downloads/DownloadButton'
import { DetailsActionButton } from '../../../kit/components/buttons/DetailsActionButton'
import { View } from '../../../kit/focus/primitives'
import { accessBadgeText } from '../buttons/DetailsPageButton'
import type { DetailsButtonEntry } from '../buttons/entry'
import { buttonHandlersOf } from '../buttons/handlers'
import { useDetailsButtons } from '../buttons/useDetailsButtons'
import { useDetailsProgress } from '../buttons/useDetailsProgress'
import type { DetailsActionHandlers } from '../core/actions'
import type { DetailsRowProps, DetailsStyling } from '../rows/rowProps'

type Props = DetailsRowProps & { channel?: ContentItem; actions: DetailsActionHandlers }
type ListProps = { buttons: DetailsButtonEntry[]; styling: DetailsStyling }

export function DetailsButtonRowPortrait({ item, type, seasonIndex, channel, styling, actions }: Props) {
  const handlers = useMemo(
    () => ({ ...buttonHandlersOf(actions, styling), onPressPlayRecording: actions.handlePlaySubscribedRecording }),
    [actions, styling],
  )
  const progress = useDetailsProgress(item, type, channel)
  const buttons = useDetailsButtons({ item, type, channel, progress, handlers, selectedSeasonIndex: seasonIndex })
  return (
    <>
      <PrimaryButtonsPortrait buttons={buttons.primaryButtons} styling={styling} type={type} />
      <SecondaryButtonsPortrait buttons={buttons.secondaryButtons} styling={styling} />
    </>
  )
}

function PrimaryButtonsPortrait({ buttons, styling, type }: ListProps & { type: string }) {
  if (buttons.length === 0) return null
  return (
    <View testID={`standard_portrait_${type}_primary_buttons`} style={{ marginTop: s(10), alignItems: 'center' }}>
      {buttons.map(entry => {
        const isBadge = entry.variant === 'ppv-badge'
        return (
          <DetailsActionButton
            key={entry.key}
            variant="full-width"
            styling={styling}
            text={isBadge ? 'play' : entry.label}
            subtitle={isBadge ? accessBadgeText(entry) : entry.subtitle}
            progress={entry.progress}
            disabled={entry.disabled}
            onPress={entry.onPress}
          />
        )
      })}
    </View>
  )
}

function SecondaryButtonsPortrait({ buttons, styling }: ListProps) {
  // Leaves out the back button, which is at the top of the page.
  const shown = buttons.filter(({ key, icon, downloadProps }) => key !== 'back' && (icon || downloadProps))
  if (shown.length === 0) return null
  return (
    <View
      testID="standard_portrait_secondary_buttons"
      // Long labels wrap instead of overlapping their neighbours, and buttons that don't fit continue in another row.
      style={{
        display: 'grid',
        gridTemplateColumns: `repeat(auto-fit, minmax(${s(45)}px, auto))`,
        justifyContent: 'space-evenly',
        columnGap: s(3),
        marginTop: s(10),
        marginBottom: s(15),
        marginHorizontal: getContentInset('details'),
      }}
    >
      {shown.map(({ key, icon, label = '', accessibilityLabel, isOn, disabled, downloadProps, onPress }) =>
        downloadProps ? (
          <DownloadButton key={key} {...downloadProps} styling={styling} text="download" />
        ) : (
          <DetailsActionButton
            key={key}
            variant="icon-secondary"
            styling={styling}
            icon={icon}
            text={label}
            accessibilityLabel={accessibilityLabel}
            aria-pressed={isOn}
            disabled={disabled}
            onPress={onPress}
          />
        ),
      )}
    </View>
  )
}
