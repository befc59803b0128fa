import { useId } from 'react'
import { getContentLeftOffset } from '../../../base/app/layout/contentInsets'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { FadeIn } from '../../../kit/components/FadeIn'
import { View } from '../../../kit/focus/primitives'
import { ScrollTarget } from '../../../kit/focus/scrolling/scrollHints'
import { DetailsButtonRow } from '../buttons/DetailsButtonRow'
import type { DetailsShellContext } from '../core/DetailsScreenShell'
import { DetailsLogoRow } from '../rows/DetailsLogoRow'
import { ProgressRow } from '../rows/ProgressRow'
import { type DetailsRowProps, HEAD_FADE_MS, isProgramPage } from '../rows/rowProps'
import { DetailsDescriptionRow } from '../rows/texts/DetailsDescriptionRow'
import { DetailsMetaRow } from '../rows/texts/DetailsMetaRow'
import { DetailsStatusTimeRow } from '../rows/texts/DetailsStatusTimeRow'
import { useTrailerButtons } from '../trailer/useTrailerButtons'

type Props = DetailsRowProps &
  Pick<DetailsShellContext, 'channel' | 'actions' | 'progressStyle'> & { isFromSocialSharing?: boolean }

/** Name, facts, description and buttons of a title, one below the other. */
export const StandardHero = memo(function StandardHero(props: Props) {
  const { channel, actions, progressStyle, isFromSocialSharing, ...row } = props
  const marginLeft = getContentLeftOffset(row.type)
  return (
    <>
      <FadeIn duration={HEAD_FADE_MS} style={{ marginLeft, gap: s(6) }}>
        <DetailsLogoRow {...row} channel={channel} variant="standard" />
        {isProgramPage(row.type) && <DetailsStatusTimeRow {...row} channel={channel} />}
        <DetailsMetaRow {...row} />
        {!isFromSocialSharing && <ProgressRow {...row} progressStyle={progressStyle} />}
        <ScrollTarget scrollTarget={0}>
          <DetailsDescriptionRow
            item={row.item}
            type={row.type}
            seasonIndex={row.seasonIndex}
            styling={row.styling}
            numberOfLines={4}
          />
        </ScrollTarget>
      </FadeIn>
      <View testID="top_landscape_view_container_11" style={{ marginLeft, marginBottom: s(5) }}>
        {!isFromSocialSharing && <Buttons {...row} channel={channel} actions={actions} />}
      </View>
    </>
  )
})

function Buttons({ seasonIndex, actions, ...row }: DetailsRowProps & Pick<Props, 'channel' | 'actions'>) {
  return (
    <DetailsButtonRow
      {...row}
      {...useTrailerButtons(actions, row.styling)}
      contentId={useId()}
      selectedSeasonIndex={seasonIndex}
    />
  )
}
