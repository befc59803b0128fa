import type { ReactNode } from 'react'
import { getContentInset, getContentLeftOffset, getScreenCategory } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { useMiniPlayerPadding } from '../../../base/app/layout/useContentBottomPadding'
import { useResolvedScreenName } from '../../../base/app/routes/currentScreen'
import type { GuideStyling } from '../../../base/schemas/descriptor/guide'
import { View } from '../../../kit/focus/primitives'
import { REVEAL_AS_WHOLE } from '../../../kit/focus/scrolling/scrollHints'

type Props = { styling: GuideStyling; testID: string; children: ReactNode }

export function GuideFrame({ styling: { tvguide }, testID, children }: Props) {
  const screenName = useResolvedScreenName()
  const miniPlayer = useMiniPlayerPadding()
  return (
    <View
      testID={`${testID}_main_view_container`}
      dataSet={REVEAL_AS_WHOLE}
      style={{
        flexGrow: 1,
        marginLeft: getContentLeftOffset(screenName),
        marginRight: getContentInset(getScreenCategory(screenName)),
        marginTop: s(Number(tvguide?.margin_top) || 5),
        marginBottom: s(Number(tvguide?.margin_bottom)) + miniPlayer,
      }}
    >
      {children}
    </View>
  )
}
