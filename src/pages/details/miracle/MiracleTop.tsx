// The upper part of a details page: logo, buttons and description.
import { getContentLeftOffset } from '../../../base/app/layout/contentInsets'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { memo } from '../../../base/app/layout/layoutMemo'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useOrientation, useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { View } from '../../../kit/focus/primitives'
import { ScrollTarget } from '../../../kit/focus/scrolling/scrollHints'
import type { DetailsShellContext } from '../core/DetailsScreenShell'
import { DetailsLogoRow } from '../rows/DetailsLogoRow'
import { type DetailsRowProps, edgeMargin } from '../rows/rowProps'
import { MiracleButtonsRow } from './MiracleButtonsRow'
import { MiracleCastText } from './MiracleCastText'
import { MiracleMetadataRow } from './MiracleMetadataRow'

type Props = DetailsRowProps & Pick<DetailsShellContext, 'channel' | 'actions' | 'progressStyle'>

/** The space above the buttons, as a share of the window's height without the top menu. */
const IMAGE_SHARE = 0.7
/** Below this window width, in design units, the texts are below the buttons instead of beside them. */
const MIN_ROW_WIDTH = 780

export const MiracleTop = memo(function MiracleTop({ channel, actions, progressStyle, ...row }: Props) {
  const { type } = row
  const { width, height } = useRealDimensions()
  const isPortrait = useOrientation() === 'portrait'
  const isColumn = isPortrait || width < s(MIN_ROW_WIDTH)
  const { top } = useNavigationClearance()
  const menuHeight = top - useSafeAreaInsets().top
  const left = getContentLeftOffset(type)
  return (
    <>
      <View style={{ position: 'absolute', top: edgeMargin('vertical', top + s(10)), left }}>
        <DetailsLogoRow {...row} channel={channel} variant="miracle" />
      </View>
      <ScrollTarget scrollTarget={0}>
        <FocusGroup
          testID="top_landscape_view_container_5"
          trapFocusRight
          style={{
            marginTop: IMAGE_SHARE * (height - menuHeight),
            paddingLeft: left,
            paddingRight: edgeMargin('horizontal', s(isPortrait ? 20 : 10)),
          }}
        >
          <View
            testID="top_landscape_view_container_11"
            style={{ flexDirection: isColumn ? 'column' : 'row', alignItems: 'flex-start' }}
          >
            <MiracleButtonsRow {...row} channel={channel} actions={actions} />
            <MiracleMetadataRow {...row} isColumn={isColumn} channel={channel} progressStyle={progressStyle} />
            {!isPortrait && <MiracleCastText {...row} isColumn={isColumn} />}
          </View>
        </FocusGroup>
      </ScrollTarget>
    </>
  )
})
