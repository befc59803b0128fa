/*
 * Registers one page component under several route names, so that pages can be stacked without
 * real content. Start resets the navigation to Home, a press on a tile pushes another page, and
 * the back handler goes back from it. The pressed tile travels along as the `from` parameter and
 * appears in the heading of the new page. The navigator type and the screens are set at import,
 * before NavigationRoot renders.
 */
import { s } from '../../src/base/app/layout/sizes'
import { useFocusEffectBackHandler } from '../../src/base/app/routes/backHandler'
import { Navigation } from '../../src/base/app/routes/navigation'
import { NAVIGATOR_TYPE } from '../../src/base/app/routes/navigatorTypes'
import { useRoute } from '../../src/base/app/routes/page'
import type { Route } from '../../src/base/app/routes/routeTree'
import { registerScreens } from '../../src/base/app/routes/screenRegistry'
import { navigationStore } from '../../src/base/app/stores/navigationStore'
import { ItemSizeEvaluator } from '../../src/kit/focus/lists/ItemSizeEvaluator'
import { VerticalList } from '../../src/kit/focus/lists/VerticalList'
import { Text } from '../../src/kit/focus/primitives'
import { Screen } from '../../src/kit/focus/Screen'
import { MenuNavigator } from '../../src/shell/menus/MenuNavigator'
import { NavigationRoot } from '../../src/shell/navigation/NavigationRoot'
import { Box } from '../Box'

/**
 * Twelve rows of thirty cells, each named by row and column: "3-7" is the eighth cell of the
 * fourth row.
 */
const rows = Array.from({ length: 12 }, (_, row) => Array.from({ length: 30 }, (_, index) => `${row}-${index}`))

function Page({ route }: { route: Route }) {
  // The empty object keeps the destructuring from throwing when there is no route.
  const { name } = useRoute() ?? {}
  // Stands in the render body, so every render adds a mark to the performance timeline, repeated
  // renders of the same page included.
  performance.mark('page rendered')
  useFocusEffectBackHandler(() => {
    Navigation.goBack()
    // Reports the press as handled, since `goBack` has already dealt with it.
    return true
  }, [])
  // A press on "3-7" pushes Movie with `from` set to "3-7", while the first cell of a row, such as
  // "3-0", pushes `Movie_Player`. A page without parameters shows an empty text after its name.
  // Pages on the stack use the same focus keys, since these depend only on the position of the
  // cell.
  return (
    <Screen
      style={{ flex: 1, paddingLeft: s(135), backgroundColor: '#10141c' }}
      focusOptions={{ focusKey: 'content-screen' }}
    >
      <Text style={{ color: '#fff', padding: 20, fontSize: 30 }}>{`${name} ${route.params?.from ?? ''}`}</Text>
      <VerticalList
        data={rows}
        viewportOffset={100}
        itemSeperatorSize={20}
        renderItem={({ item, index }) => (
          <ItemSizeEvaluator
            data={item}
            horizontal
            itemSeperatorSize={20}
            viewportOffset={40}
            renderItem={cell => (
              <Box
                focusKey={`home-rail-${index}-${cell.index}`}
                name={cell.item}
                onPress={() => Navigation.push(cell.index === 0 ? 'Movie_Player' : 'Movie', { from: cell.item })}
              />
            )}
          />
        )}
      />
    </Screen>
  )
}

const Start = () => (
  <Screen>
    <Box focusKey="start" onPress={() => Navigation.reset({ routes: [{ name: 'Home' }] })} />
  </Screen>
)

navigationStore.setState({ navigatorType: NAVIGATOR_TYPE.DRAWER })
registerScreens({
  Navigator: MenuNavigator,
  Language: Start,
  Home: Page,
  Movies: Page,
  Movie: Page,
  Movie_Player: Page,
})

// Pages that open on top of each other, with the menu beside them.
export default NavigationRoot
