// The link preview: an area at the top of a page that shows the focused item of a linked rail.
import { useState } from 'react'
import { getRealHeight, getRealWidth } from '../../../base/app/layout/sizes'
import { getPerfFlags, perfDuration } from '../../../base/app/performance/performanceFlags'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { View } from '../../../kit/focus/primitives'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'
import { CompactHeroBand } from '../../hero/CompactHeroBand'
import { getLinkPreviewHeight } from './linkRails'
import { useBandHeroStyling } from './useBandHeroStyling'

export type PreviewItem = { item: ListedItem; railStyling: RailDescriptor }

const FADE_MS = 300

type Props = {
  previewItem: PreviewItem | null
  height?: number
  /** Shows a gradient below the preview. */
  showBridge?: boolean
  testID?: string
}

export function LinkPreview({ previewItem, height = getLinkPreviewHeight(), showBridge = true, testID }: Props) {
  // The last item stays visible while the preview fades out.
  const [shown, setShown] = useState(previewItem)
  if (previewItem && previewItem !== shown) setShown(previewItem)
  const heroStyling = useBandHeroStyling()
  const duration = getPerfFlags().heroMode === 'full' ? perfDuration(FADE_MS) : 0
  const layer = {
    position: 'absolute',
    left: 0,
    width: getRealWidth(),
    opacity: previewItem ? 1 : 0,
    transition: `opacity ${duration}ms`,
  } as const
  return (
    <>
      <View testID={testID} pointerEvents="none" style={{ ...layer, top: 0, height, zIndex: 10 }}>
        {shown && <CompactHeroBand {...shown} heroStyling={heroStyling} height={height} />}
      </View>
      {showBridge && (
        <View
          testID={testID && `${testID}_bridge`}
          pointerEvents="none"
          style={{ ...layer, top: height, height: getRealHeight(), zIndex: 1 }}
        >
          <GradientOverlay type="content-section" />
        </View>
      )}
    </>
  )
}
