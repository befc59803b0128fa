import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { View } from '../../../kit/focus/primitives'
import type { ProgressRowProps } from '../rows/ProgressRow'
import { type DetailsRowProps, isProgramPage, titleColor } from '../rows/rowProps'
import { DetailsMetaRow } from '../rows/texts/DetailsMetaRow'
import { DetailsStatusTimeRow } from '../rows/texts/DetailsStatusTimeRow'
import { FactsLine } from '../rows/texts/FactsLine'
import { TruncatedText } from '../rows/texts/TruncatedText'
import { useTitleFacts } from '../rows/texts/titleFacts'
import { MiracleProgressRow } from './MiracleProgressRow'

type Props = DetailsRowProps & Pick<ProgressRowProps, 'progressStyle'> & { channel?: ContentItem; isColumn: boolean }

/** Description, progress and facts of the title, beside or below the buttons. */
export const MiracleMetadataRow = memo(function MiracleMetadataRow(props: Props) {
  const { styling, channel, progressStyle, isColumn, ...subject } = props
  const { title, description, facts } = useTitleFacts(subject)
  return (
    <View
      testID="miracle_metadata_container"
      style={isColumn ? { width: '100%', marginTop: s(20) } : { width: s(345), marginHorizontal: s(35), flexShrink: 1 }}
    >
      <TruncatedText
        text={description}
        title={title}
        styling={styling}
        numberOfLines={subject.type === ScreenNames.Course ? 1 : 3}
        width={null}
        focusKey="miracle-description"
        nextFocusLeft={['miracle-primary-buttons', 'miracle-secondary-buttons']}
        moreInfoData={subject}
        pressableStyle={{ marginVertical: -s(8) }}
      />
      <MiracleProgressRow {...subject} progressStyle={progressStyle} width={s(330)} />
      <FactsLine
        testID="miracle_metadata"
        facts={facts}
        color={titleColor(styling)}
        style={{ marginTop: s(description ? 12 : 4) }}
      />
      {isProgramPage(subject.type) && (
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: s(6), marginTop: s(8) }}>
          <DetailsStatusTimeRow {...subject} channel={channel} />
          <DetailsMetaRow {...subject} styling={styling} />
        </View>
      )}
    </View>
  )
})
