// The players that aren't built yet. Until then they name what they would play.

import { s } from '../../app/layout/sizes'
import type { Route } from '../../app/routes/routeTree'
import { PlainText } from '../../components/texts/PlainText'
import { View } from '../../focus/primitives'
import { useChosenTitle } from './useChosenTitle'

type Props = { route: Route; type: string }

export function FeedStandard({ route, type }: Props) {
  const title = useChosenTitle(type)
  return (
    <View
      testID={`route_${route.name}`}
      style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: s(10), backgroundColor: '#000000' }}
    >
      <PlainText size="text-lg">{type}</PlainText>
      <PlainText size="text-6xl" bold>
        {title}
      </PlainText>
    </View>
  )
}
