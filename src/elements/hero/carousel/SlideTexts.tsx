import { s } from '../../../base/app/layout/sizes'
import { View } from '../../../kit/focus/primitives'
import { DescriptionRow } from '../../tiles/meta/DescriptionRow'
import { LogoRowBoxed } from '../../tiles/meta/LogoRow'
import { MetaRow } from '../../tiles/meta/MetaRow'
import { LandscapeProgressRow } from '../../tiles/meta/ProgressRow'
import type { ItemRowProps } from '../../tiles/meta/rowProps'
import { StatusTimeRow } from '../../tiles/meta/StatusTimeRow'
import { type BoxSize, getSingleHeroLogoSize } from './singleHeroSizes'

export function SlideTexts({ box, time, ...row }: ItemRowProps & { box: BoxSize; time: number }) {
  return (
    <View
      testID="single_landscape_logo_view_container"
      style={{ flexShrink: 1, overflow: 'hidden', justifyContent: 'flex-end' }}
    >
      <LogoRowBoxed {...row} width={box.width * 0.6} logoSize={getSingleHeroLogoSize()} />
      <View testID="single_landscape_meta_view_container" style={{ marginBottom: s(3) }}>
        {row.item._contentType === 'Channels' ? <StatusTimeRow {...row} time={time} /> : <MetaRow {...row} />}
        <LandscapeProgressRow {...row} />
      </View>
      <DescriptionRow {...row} maxWidth={box.width * 0.421875} />
    </View>
  )
}
