import { s } from '../../../base/app/layout/sizes'
import { useFirstFocusToken } from '../../../elements/rails/useFirstFocusToken'
import type { ButtonStyling } from '../../../kit/components/buttons/buttonLook'
import type { ContainerProps } from '../../../kit/focus/containers'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { ScrollTarget } from '../../../kit/focus/scrolling/scrollHints'
import { DetailsPageButton } from './DetailsPageButton'
import { type DetailsButtonsRequest, useDetailsButtons } from './useDetailsButtons'
import { useDetailsProgress } from './useDetailsProgress'

type Props = Omit<DetailsButtonsRequest, 'progress'> &
  Pick<ContainerProps, 'onFocus' | 'onBlur'> & {
    styling: ButtonStyling
    /** Makes the row's focus key unique. */
    contentId?: string
  }

const ABOVE = ['description-row', 'top-menu']

export function DetailsButtonRow({ styling, contentId, onFocus, onBlur, ...request }: Props) {
  const { item, type, channel } = request
  const progress = useDetailsProgress(item, type, channel)
  const { primaryButtons, secondaryButtons, previousLabel } = useDetailsButtons({ ...request, progress })
  const firstFocus = useFirstFocusToken()
  const entries = [...primaryButtons, ...secondaryButtons]
  if (entries.length === 0) return <View testID="standard_landscape_buttons_empty" />
  return (
    <ScrollTarget scrollTarget={0}>
      <FocusGroup
        focusKey={contentId ? `button-row-${contentId}` : 'button-row'}
        nextFocusUp={ABOVE}
        nextFocusLeft="side-menu"
        onFocus={onFocus}
        onBlur={onBlur}
      >
        <View
          testID={`standard_landscape_${type}_button_row`}
          style={{ flexDirection: 'row', flexWrap: 'wrap', rowGap: s(8), marginTop: s(15) }}
        >
          {entries.map(entry => (
            <DetailsPageButton
              key={entry.key}
              entry={entry}
              styling={styling}
              firstFocus={firstFocus}
              reservedLabel={entry === primaryButtons[0] ? previousLabel : undefined}
              badgeTestID={`standard_landscape_${type}_payperview_badge`}
            />
          ))}
        </View>
      </FocusGroup>
    </ScrollTarget>
  )
}
