// The players that aren't built yet. Until then they name what they would play.
import { getContentAdapter, hasContentAdapter } from '../app/contentAdapters'
import type { Route } from '../app/routeTree'
import { s } from '../app/sizes'
import { useContentStore } from '../app/stores/contentStore'
import { PlainText } from '../components/PlainText'
import { View } from '../focus/primitives'

type Props = { route: Route; type: string }

function Player({ route, type }: Props) {
  const title = useContentStore(() => {
    if (!hasContentAdapter(type)) return ''
    const adapter = getContentAdapter(type)
    const { item } = adapter.getNavState()
    return item ? adapter.getTitle(item) : ''
  })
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

export const PlayerSelector = Player
export const AudioPlayerScreen = Player
export const FeedStandard = Player
