// Rows for details pages, in a phone's window.
import { s } from '../../src/base/app/layout/sizes'
import { ScreenWrapper } from '../../src/kit/components/ScreenWrapper'
import { View } from '../../src/kit/focus/primitives'
import { ActorsRowText } from '../../src/pages/details/portrait/lists/ActorsRowText'
import { DescriptionRowSleek } from '../../src/pages/details/portrait/texts/DescriptionRowSleek'
import { NeonLine } from '../../src/pages/details/rows/NeonLine'
import { ScrollWrapper } from '../../src/pages/details/rows/ScrollWrapper'
import type { DetailsItem } from '../../src/services/details/detailsItem'

const sentence = 'Every knot was once somebody’s answer to a rope that would not hold. '
const film = {
  type: 'Movie',
  item: {
    _id: 'knots',
    _contentType: 'Movies',
    name: 'Knots for Landlubbers',
    translations: [{ l: 'English', t: sentence.repeat(12) }],
    actors: [{ name: 'Ida Brenner' }, { name: 'Old Halvard' }],
  } as unknown as DetailsItem,
}

export default function Details() {
  return (
    <ScreenWrapper style={{ flex: 1 }}>
      <ScrollWrapper>
        <View style={{ padding: s(15), gap: s(12) }}>
          <NeonLine width={300} />
          <ActorsRowText {...film} />
          <DescriptionRowSleek {...film} styling={{ texts: { subtext_color: '#fafafa' } }} />
        </View>
      </ScrollWrapper>
    </ScreenWrapper>
  )
}
