/*
 * Builds a television home page from fixed data and mounts it in the app's navigation. At import
 * the code creates thirty rail descriptors and an optional hero from the query string, prepares
 * the registries and registers the screens. Start then fills the app store, loads the content and
 * resets the navigation to Home, so Home opens only after loading has resolved. Home holds the
 * rails in state, and functions on `window` change that state and the profile from outside React.
 */
import { useEffect, useState } from 'react'
import { useVerticalHoldGate } from '../../src/base/app/performance/useVerticalHoldGate'
import { Navigation } from '../../src/base/app/routes/navigation'
import { registerScreens } from '../../src/base/app/routes/screenRegistry'
import { appStore } from '../../src/base/app/stores/appStore'
import { profileStore } from '../../src/base/app/stores/profileStore'
import type { HeroEntries, ScreenElement } from '../../src/base/schemas/descriptor/elements'
import { ContentVirtualized } from '../../src/elements/screen/ContentVirtualized'
import { FocusableLoader } from '../../src/kit/components/FocusableLoader'
import { Text } from '../../src/kit/components/texts/Text'
import { FocusPressable } from '../../src/kit/focus/FocusPressable'
import { Screen } from '../../src/kit/focus/Screen'
import { loadContent } from '../../src/services/content/catalogue/loading/loadContent'
import { initRegistries } from '../../src/shell/bootstrap'
import { MenuNavigator } from '../../src/shell/menus/MenuNavigator'
import { NavigationRoot } from '../../src/shell/navigation/NavigationRoot'

const LISTS = [
  ['widescreen_rails', 'Movies', 'top'],
  ['rectangle_rails', 'Movies', 'popular'],
  ['square_rails', 'Channels', 'live'],
  ['mixed_rails', 'Mixed', 'mix'],
  ['rectangle_rails', 'Series', 'top10'],
  ['banner_rails', 'Movies', 'banner'],
] as const

const query = new URLSearchParams(location.search)
const texts = { placement_text: 'Below', show_title: true, title_color: '#f4f1ea', subtext_color: '#b9c0d4' }

const rails = Array.from({ length: 30 }, (_, index): ScreenElement => {
  // The remainder repeats the six entries in order. Index 7 takes entry 1, so the eighth rail is a
  // `rectangle_rails` list of popular movies with the title "8. Movies".
  const [kind, type, list] = LISTS[index % LISTS.length] as (typeof LISTS)[number]
  const title = [{ language: 'English', title: `${index + 1}. ${type}` }]
  // With `links`, the indexes 1, 4, 7 and so on are linked, ten rails in all. In a cycle of six
  // these are always entries 1 and 4, so only `rectangle_rails` get a link.
  const content = {
    type: 'Content List',
    link_to_hero: query.has('links') && index % 3 === 1,
    list: { type, list, title, show_title: true },
  }
  return { kind, styling: { _id: `rail-${index}`, type: kind, texts, content } }
})
/**
 * Only the presence of the parameter counts, so `?bare=0` leaves the hero out as well.
 */
const hero = query.has('bare')
  ? []
  : [{ singles: { type: 'Single', texts, content: { type: 'Content List', list: { type: 'Movies', list: 'hero' } } } }]

function Home() {
  const [elements, setElements] = useState(rails)
  // Tests use these functions to add and remove rails, and to change the profile's age level.
  useEffect(() => {
    Object.assign(window, {
      // Slices the full constant and not the current state, so a call can also bring rails back:
      // 28 leaves `rail-28` and `rail-29`, and 0 restores all thirty.
      showRails: (from: number) => setElements(rails.slice(from)),
      setAgeLevel: (index: number) => profileStore.setState({ currentProfile: { parental: { index } } }),
    })
  }, [])
  return (
    <Screen style={{ flex: 1, backgroundColor: '#0d1220' }} focusOptions={{ focusKey: 'content-screen' }}>
      <FocusableLoader focusKey="home-loader-focus">
        <ContentVirtualized elements={elements} hero={hero as HeroEntries} />
      </FocusableLoader>
    </Screen>
  )
}

const Details = () => (
  <Screen style={{ flex: 1, backgroundColor: '#10141c' }}>
    <FocusPressable focusOptions={{ focusKey: 'details' }}>
      <Text style={{ color: '#ffffff', fontSize: 40 }}>Details</Text>
    </FocusPressable>
  </Screen>
)

function Start() {
  useEffect(() => {
    const bundles = { movies: ['mo1', 'mo2', 'mo3'], series: ['se1'], channels: ['li1'] }
    appStore.setState({ product: { bundles }, countryIso2: 'NL' })
    // Reset passes a route list with Home alone, so this empty start page is not among the routes
    // given.
    loadContent().then(() => Navigation.reset({ routes: [{ name: 'Home' }] }))
  }, [])
  return null
}

initRegistries()
registerScreens({ Navigator: MenuNavigator, Language: Start, Home, Movie: Details, Seasons: Details })

// A television's Home with many rails. The query `links` links some of them to the hero, `bare` leaves the hero out.
export default function HomePage() {
  useVerticalHoldGate()
  return <NavigationRoot />
}
