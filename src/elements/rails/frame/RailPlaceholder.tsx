import { s } from '../../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { View } from '../../../kit/focus/primitives'
import { getImageStyles } from '../../../kit/styles/elementStyles'
import { getTopMargin } from '../../../kit/styles/tileMeasures'
import { injectSeedTitle } from '../../../services/profiles/watchSeed'
import { tileTextStyles } from '../../tiles/texts/styles'
import { renderText } from '../../tiles/texts/TileBelowText'
import { useRailSizing } from '../tiles'
import { getTileGap } from './listSettings'
import { RailFrame, type RailFrameProps } from './RailFrame'
import { getTitle } from './railHeaderLines'

type Props = Omit<RailFrameProps, 'screenName'> & { railType: string }

/** Kinds of tiles for which space is reserved for the texts below. */
const KINDS_WITH_TEXTS = ['Widescreen', 'Square', 'Rectangle', 'Player', 'Mixed']

/** Reserves the space of a rail whose items or code are still loading. */
export function RailPlaceholder({ railType, ...frame }: Props) {
  const { styling } = frame
  const screenName = useCurrentScreenName()
  const { drawnKind, sizing } = useRailSizing(railType, styling, screenName)
  const { contentWidth: width, contentHeight: height } = sizing
  const tile = { flexShrink: 0, width, height, borderRadius: getImageStyles().radius, backgroundColor: '#80808020' }
  const others = Math.floor(innerWidth / width)
  // In "Because you watched {title}", an ellipsis stands for the title, which isn't known before the items have loaded.
  const dynamicTitle = styling.dynamicTitle || injectSeedTitle(getTitle(styling), '…')
  return (
    <RailFrame {...frame} styling={{ ...styling, dynamicTitle }} screenName={screenName} entryCount={1 + others}>
      {({ listPaddingLeft, isColored }) => (
        <View
          testID="rail_on_its_way"
          style={{
            flexDirection: 'row',
            gap: getTileGap(drawnKind),
            marginBottom: isColored ? s(16) : 0,
            paddingLeft: listPaddingLeft,
            overflow: 'hidden',
          }}
        >
          <View>
            <View style={tile} />
            {KINDS_WITH_TEXTS.includes(drawnKind) && <BlankLines texts={styling.texts} />}
          </View>
          {Array.from({ length: others }, (_, index) => (
            <View key={index} style={tile} />
          ))}
        </View>
      )}
    </RailFrame>
  )
}

/** Blank lines, about as high as the texts below a tile. */
function BlankLines({ texts: stored }: Pick<RailDescriptor, 'texts'>) {
  const { texts, title, subtext, subsubtext } = tileTextStyles(stored)
  if (texts.placement_text !== 'Below') return null
  const space = '\u00a0'
  return (
    <View style={{ marginTop: getTopMargin() }}>
      {texts.show_title && renderText(space, title)}
      {texts.show_subtext && [1, 2, 3].map(line => <View key={line}>{renderText(space, subtext)}</View>)}
      {texts.show_subsubtext && renderText(space, subsubtext)}
    </View>
  )
}
