import { isPortraitLayout, s } from '../../app/layout/sizes'
import { View } from '../../focus/primitives'
import { DescriptionRow } from '../../tiles/meta/DescriptionRow'
import { LogoRowBoxed } from '../../tiles/meta/LogoRow'
import { MetaRow } from '../../tiles/meta/MetaRow'
import { LandscapeProgressRow } from '../../tiles/meta/ProgressRow'
import type { RowProps } from '../../tiles/meta/rowProps'
import { StatusTimeRow } from '../../tiles/meta/StatusTimeRow'
import { type BoxSize, getSingleHeroLogoSize } from './singleHeroSizes'

/** The texts keep to the dark side of the picture. An upright box has no other side. */
function widthsIn({ width }: BoxSize, inset: number) {
  if (!isPortraitLayout()) return { title: width * 0.6, text: width * 0.421875, logo: getSingleHeroLogoSize() }
  const inner = width - 2 * inset
  return { title: inner, text: inner, logo: { width: inner * 0.75, height: inner * 0.2 } }
}

export function SlideTexts({ box, inset, ...row }: RowProps & { box: BoxSize; inset: number }) {
  const { title, text, logo } = widthsIn(box, inset)
  return (
    <View
      testID="single_landscape_logo_view_container"
      style={{ flexShrink: 1, overflow: 'hidden', justifyContent: 'flex-end' }}
    >
      <LogoRowBoxed {...row} width={title} logoSize={logo} />
      <View testID="single_landscape_meta_view_container" style={{ marginBottom: s(3) }}>
        {row.item._contentType === 'Channels' ? <StatusTimeRow {...row} /> : <MetaRow {...row} />}
        <LandscapeProgressRow {...row} />
      </View>
      <DescriptionRow {...row} maxWidth={text} centred={false} />
    </View>
  )
}
