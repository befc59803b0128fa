// A plain column of the descriptor's menu entries. It stands in for every kind of navigator until they are built.

import { getNavigatorStyling } from '../app/layout/navigatorStyles'
import { s } from '../app/layout/sizes'
import { Navigation } from '../app/routes/navigation'
import { Routes, ScreenNames } from '../app/routes/screenNames'
import { useAppStore } from '../app/stores/appStore'
import { Pressable } from '../components/Pressable'
import { Text } from '../components/Text'
import { FocusGroup } from '../focus/FocusGroup'
import type { MenuProps } from '../navigation/NavigatorExport'
import { useFocusStyles } from '../styles/focusStyles'
import { NAV_DIMENSIONS } from './menuDimensions'

const routeNames: ReadonlySet<string> = new Set(Object.values(Routes))

function open(name: string): void {
  if (name === 'Account') Navigation.navigate(ScreenNames.Settings)
  else if (routeNames.has(name)) Navigation.navigate(name)
  else Navigation.navigate(ScreenNames.ExtraScreen, { extraType: name })
}

export function SideMenu({ route }: MenuProps) {
  const menus = useAppStore(state => state.application.menus)
  const language = useAppStore(state => state.selectedLanguage)
  const focus = useFocusStyles({ elementType: 'Menus' })
  const ground = useAppStore(state => getNavigatorStyling(state.application.navigators)?.general?.background_closed)
  const active = route.params?.extraType ?? route.name
  return (
    <FocusGroup
      focusKey="side-menu"
      destinations={[`menuitem-${active}`]}
      nextFocusRight="content-screen"
      style={{
        position: 'absolute',
        top: 0,
        bottom: 0,
        left: 0,
        zIndex: 999,
        width: s(NAV_DIMENSIONS.LEFT_RAIL_WIDTH),
        padding: s(12),
        gap: s(4),
        justifyContent: 'center',
        // Tiles scroll on below the menu.
        backgroundImage: `linear-gradient(90deg, ${ground ?? '#000000'} 60%, transparent)`,
      }}
    >
      {(menus ?? []).map(({ name, overrides, hidden }) =>
        name && !hidden ? (
          <Pressable
            key={name}
            focusOptions={{ focusKey: `menuitem-${name}` }}
            animatorOptions={focus}
            onPress={() => open(name)}
            style={{ paddingVertical: s(8), paddingHorizontal: s(12), borderRadius: s(6) }}
          >
            <Text numberOfLines={1} style={{ color: name === active ? '#ffffff' : '#ffffff99', fontSize: s(13) }}>
              {overrides?.[language] ?? name}
            </Text>
          </Pressable>
        ) : null,
      )}
    </FocusGroup>
  )
}
