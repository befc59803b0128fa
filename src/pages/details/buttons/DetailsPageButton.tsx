import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { DownloadButton } from '../../../elements/downloads/DownloadButton'
import { type ButtonStyling, buttonLook } from '../../../kit/components/buttons/buttonLook'
import { DetailsButton, type DetailsButtonProps } from '../../../kit/components/buttons/DetailsButton'
import type { FirstFocusToken } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { colorShade } from '../../../kit/styles/colors'
import { remainingAccessText } from '../../../services/commerce/remainingAccess'
import type { DetailsButtonEntry } from './entry'

export const accessBadgeText = ({ ppvDays = 0, ppvTimeDiff = 0 }: DetailsButtonEntry): string =>
  remainingAccessText({ days: ppvDays, decades: ppvTimeDiff })

type Props = Pick<DetailsButtonProps, 'focusOptions' | 'reservedLabel' | 'style'> & {
  entry: DetailsButtonEntry
  styling: ButtonStyling
  /** Keeps a button that replaces another one later from taking the focus. */
  firstFocus: FirstFocusToken
  badgeTestID?: string
}

export function DetailsPageButton({
  entry,
  styling,
  firstFocus,
  badgeTestID,
  focusOptions,
  reservedLabel,
  style,
}: Props) {
  const { variant, label, subtitle, progress, showPlayIcon, icon, accessibilityLabel = '', focusKey, guarded } = entry
  if (variant === 'ppv-badge') return <AccessBadge entry={entry} styling={styling} testID={badgeTestID} />
  if (variant === 'download') return <DownloadButton {...entry.downloadProps!} styling={styling} size={35} />
  const content =
    variant === 'primary' ? { text: label, subtitle, progress, showPlayIcon } : { icon, accessibilityLabel }
  return (
    <DetailsButton
      {...content}
      variant={variant}
      reservedLabel={reservedLabel}
      styling={styling}
      style={style}
      aria-pressed={entry.isOn}
      disabled={entry.disabled}
      hasPreferredFocus={entry.hasPreferredFocus && firstFocus}
      focusOptions={focusKey || guarded ? { ...focusOptions, guarded, ...(focusKey && { focusKey }) } : focusOptions}
      onPress={entry.onPress}
    />
  )
}

function AccessBadge({ entry, styling, testID }: Pick<Props, 'entry' | 'styling'> & { testID?: string }) {
  const { box, label } = buttonLook(styling)
  const backgroundColor = colorShade(box.backgroundColor ?? 'transparent', 95)
  const pill = { height: s(30), marginRight: s(7), paddingHorizontal: s(15), borderRadius: 100 }
  return (
    <View testID={testID} style={[box, pill, { backgroundColor, justifyContent: 'center', alignSelf: 'center' }]}>
      <Text numberOfLines={1} style={[label, { fontSize: getFontSize('text-base') }]}>
        {accessBadgeText(entry)}
      </Text>
    </View>
  )
}
