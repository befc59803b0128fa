// Rails of categories and menus.
import { type ComponentType, useCallback } from 'react'
import { memo, useMemo } from '../../../base/app/layout/layoutMemo'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import type { CellInfo } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { useMenuItemAvailable } from '../../../services/menus/availability'
import { onPressExtra } from '../../../services/menus/press'
import { routeOfMenu } from '../../../services/menus/routes'
import { Genre } from '../../tiles/navigation/Genre'
import { Menu, type MenuTileEntry } from '../../tiles/navigation/Menu'
import type { NavigationTileProps } from '../../tiles/navigation/NavigationTile'
import { getRailSizing } from '../../tiles/railSizing'
import { listTypeOf } from '../elements'
import { RailWrapper } from '../frame/RailWrapper'
import { openGenreCategory } from './genreCategories'
import type { SpecialRailProps } from './specialRailProps'
import { useGenreEntries } from './useGenreEntries'

export const Genre_Rails = memo(function GenreRail(props: SpecialRailProps) {
  const { styling } = props
  const entries = useGenreEntries(styling)
  const open = useCallback(
    (index: number) => openGenreCategory(listTypeOf(styling), entries, index),
    [styling, entries],
  )
  return <NavigationRail {...props} kind="Genre" Tile={Genre} entries={entries} onPress={open} />
})

type StoredMenu = NonNullable<RailDescriptor['content']>['menu']

const filterMenuRailItems = (menu: StoredMenu, isAvailable: (name: string) => boolean): MenuTileEntry[] =>
  Array.isArray(menu) ? menu.flatMap(({ name, ...entry }) => (name && isAvailable(name) ? { ...entry, name } : [])) : []

export const Menu_Rails = memo(function MenuRail(props: SpecialRailProps) {
  const menu = props.styling.content?.menu
  const isAvailable = useMenuItemAvailable()
  const entries = useMemo(() => filterMenuRailItems(menu, isAvailable), [menu, isAvailable])
  const open = useCallback((index: number) => openMenu(entries[index]?.name ?? ''), [entries])
  return <NavigationRail {...props} kind="Menu" Tile={Menu} entries={entries} onPress={open} />
})

function openMenu(name: string): void {
  const route = routeOfMenu(name)
  if (route) Navigation.navigate(route)
  else onPressExtra(name)
}

type Props<Entry> = SpecialRailProps & {
  kind: 'Genre' | 'Menu'
  Tile: ComponentType<NavigationTileProps<Entry>>
  entries: readonly Entry[]
  onPress: (index: number) => void
}

function NavigationRail<Entry>(props: Props<Entry>) {
  const { kind, Tile, entries, railIndex = 0, initialFocusToken, onPress, onFocus, onWrapperFocus } = props
  const screenName = useCurrentScreenName()
  const styling = useMemo(() => withoutOverview(props.styling), [props.styling])
  const sizing = useNavigationTileSizing(styling, screenName)
  const renderItem = useCallback(
    ({ item, index }: CellInfo<Entry>) => (
      <Tile
        item={item}
        styling={styling}
        sizing={sizing}
        elementType="Rails"
        focusOptions={{ focusKey: `${kind === 'Genre' ? 'genre' : 'menu-rail'}-${railIndex}-${index}` }}
        initialFocusToken={index === 0 ? initialFocusToken : undefined}
        onFocus={() => onFocus?.(item, styling)}
        onPress={() => onPress(index)}
      />
    ),
    [Tile, kind, styling, sizing, railIndex, initialFocusToken, onFocus, onPress],
  )
  if (entries.length === 0) return null
  return (
    <RailWrapper
      railsType={kind}
      sizing={sizing}
      screenName={screenName}
      styling={styling}
      data={entries}
      renderItem={renderItem}
      railIndex={railIndex}
      isLast={props.isLast}
      railFocusKey={props.railFocusKey}
      railNextFocusUp={props.railNextFocusUp}
      railNextFocusDown={props.railNextFocusDown}
      nextFocusLeft={props.nextFocusLeft}
      onFocus={() => onWrapperFocus?.(railIndex)}
    />
  )
}

const withoutOverview = (styling: RailDescriptor): RailDescriptor => ({
  ...styling,
  content: { ...styling.content, list: { ...styling.content?.list, enable_overview: false } },
})

/** On Home, the height in the descriptor is ignored. */
function useNavigationTileSizing(styling: RailDescriptor, screenName: string) {
  const { width } = useRealDimensions()
  // biome-ignore lint/correctness/useExhaustiveDependencies: a resized window has other tile sizes
  return useMemo(() => {
    const givenHeight = styling.placement?.height
    const height = screenName !== ScreenNames.Home && typeof givenHeight === 'number' ? givenHeight : undefined
    return getRailSizing({ railsType: 'Genre', styling, screenName, height })
  }, [styling, screenName, width])
}
