/*
 * Shows tiles of several shapes with their titles above, below or hidden, using made-up films,
 * channels and recordings. At import the module registers the adapters and fills the product,
 * user, provider logo and profile stores, so that state is in place before the first render. Small
 * builders then make the items, and one function turns a list of them into a section of tiles with
 * shared styling and size. A press leaves the item's id on the document body, and a separate text
 * follows the first hero entry of the content store.
 */
import type { ComponentType } from 'react'
import { s } from '../../src/base/app/layout/sizes'
import { ScreenNames } from '../../src/base/app/routes/screenNames'
import { appStore } from '../../src/base/app/stores/appStore'
import { authStore } from '../../src/base/app/stores/authStore'
import { useContentStore } from '../../src/base/app/stores/contentStore'
import { profileStore } from '../../src/base/app/stores/profileStore'
import type { RailDescriptor } from '../../src/base/schemas/descriptor/rail'
import type { ProfileData } from '../../src/base/schemas/profiles'
import { Filter } from '../../src/elements/tiles/channels/Filter'
import type { TileItem, TileProps } from '../../src/elements/tiles/props'
import { Rectangle } from '../../src/elements/tiles/Rectangle'
import { Round } from '../../src/elements/tiles/Round'
import { getRailSizing } from '../../src/elements/tiles/railSizing'
import { Square } from '../../src/elements/tiles/Square'
import { TileHeight } from '../../src/elements/tiles/shapes'
import { BigTag } from '../../src/elements/tiles/tags/BigTag'
import { ContentTag } from '../../src/elements/tiles/tags/ContentTag'
import { Genres, TagsChannels } from '../../src/elements/tiles/tags/Genres'
import { Widescreen } from '../../src/elements/tiles/Widescreen'
import { Text } from '../../src/kit/components/texts/Text'
import { View } from '../../src/kit/focus/primitives'
import { Screen } from '../../src/kit/focus/Screen'
import { ScrollView } from '../../src/kit/focus/scrolling/ScrollView'
import { registerAdapters } from '../../src/services/content/adapters/registerAdapters'
import { showProviderLogo } from '../providerLogo'
import { Section } from '../Section'

/**
 * Unix time in whole seconds, taken once at import, so the programme and the ribbons are all
 * placed around the same moment.
 */
const now = Math.floor(Date.now() / 1000)
const DAY = 86400

registerAdapters()
appStore.setState({ product: { services: { catchuptv: true } } })
// The country is the one that the ribbon schedules below name, so change both together.
authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
// The name has to equal the provider name on the second film, because the logo is stored under it.
showProviderLogo('Studio')
// One film is both favourite and partly watched: 2400 of 6000 seconds, or 40 percent. Its id must
// stay that of the "Half watched" item below.
profileStore.getState().setProfileStripped({
  id: 'viewer',
  favorites: { movies: ['m2'] },
  watchings: { movies: [{ _id: 'm2', kind: 'scalar', progress: { position: 2400, duration: 6000 } }] },
} as ProfileData)

/**
 * Builds one file name per role: "m1" with "poster" gives { poster: "m1-poster.jpg" }.
 */
const imagesOf = (id: string, ...roles: string[]) => Object.fromEntries(roles.map(role => [role, `${id}-${role}.jpg`]))
const genres = ['Drama', 'Mystery', 'History'].map(t => [{ l: 'English', t }])

/**
 * The extra fields are spread last and replace defaults whole, not deeply. That is how one film
 * becomes a series and how an empty images object removes all four pictures.
 */
const film = (_id: string, name: string, more?: object) =>
  ({
    _id,
    _contentType: 'Movies',
    name,
    duration: '6000',
    genres,
    images: imagesOf(_id, 'background', 'poster', 'square', 'logo'),
    ...more,
  }) as TileItem

/**
 * Began 1200 seconds before import and ends 4830 after it, so about 20 percent of its 6030 seconds
 * have passed.
 */
const onAir = { i: 'p1', n: 'The Evening News', s: now - 1200, e: now + 4830 }
/**
 * The cast goes through unknown because TypeScript refuses a direct one between types that overlap
 * too little.
 */
const channel = (_id: string, name: string, more?: object) =>
  ({
    _id,
    _contentType: 'Channels',
    name,
    number: 7,
    program: onAir,
    images: imagesOf(_id, 'square'),
    ...more,
  }) as unknown as TileItem

/**
 * Both the release schedule and the ribbon run from a day before import to a day after it, so both
 * are open now. The schedule holds its times as strings, the ribbon as numbers.
 */
const ribbon = (type: string, English: string) => ({
  releaseschedule: { schedules: [{ iso3: 'NLD', start: String(now - DAY), end: String(now + DAY) }] },
  ribbons: [
    {
      ...{ type, texts: { English }, duration: 7, start: now - DAY, end: now + DAY },
      ...{ background_color: '#f2a65e', text_color: '#20140a', text_bold: true, border_radius: 3 },
    },
  ],
})

/**
 * Catch-up is enabled here on the channel as well as in the product's services above.
 */
const news = channel('ch1', 'News', { interactivetv: { catchuptv_enabled: true } })
/**
 * The order counts, since some rows take slices: the first three are two films and the news
 * channel, and the fourth adds "Leaving". Ids must stay distinct, as they serve as React keys.
 */
const ITEMS = [
  film('m1', 'Just added', ribbon('NEWLY_ADDED', 'New')),
  film('m2', 'Half watched, and a favourite with a very long name', { provider: { name: 'Studio' } }),
  news,
  film('m3', 'Leaving', ribbon('LAST_CHANCE', 'Last days')),
  film('m4', 'Labelled', ribbon('FREE_TEXT', 'Restored')),
  film('m5', 'Not in the product', { upsell: true }),
  film('m6', 'Own backdrop', { _tileStyle: { gradient: ['#6b3a4a', '#2a1c33'], hideImage: true } }),
  film('m7', 'Without pictures', { images: {} }),
]
const series = film('s1', 'With a logo', { _contentType: 'Series' })
const recording = channel('ch2', 'Recorded', { _contentType: 'Recordings' })
const slide = { _id: 'slide-0-0', _contentType: 'Slide', url: 'movies/images/m9-background.jpg' } as unknown as TileItem

/**
 * Keeps just the latest press, readable in the page as the body's data-pressed attribute.
 */
const pressed = (id: string) => {
  document.body.dataset.pressed = id
}

/**
 * Builds one section, with the component and its name passed separately. A screen name replaces
 * the placement in the section's name; otherwise the recordings row would repeat
 * "Widescreen-Below" and its focus keys, such as "Widescreen-Below-0".
 */
function row(Kind: ComponentType<TileProps>, kind: string, placement: string, items = ITEMS, screenName?: string) {
  const name = `${kind}-${screenName ?? placement}`
  // The play icon is switched on just for rows with hidden texts.
  const styling: RailDescriptor = {
    content: { link_to_hero: true },
    components: { button: { _id: 'tile' } },
    override: { icons: { show_play: placement === 'Hide' } },
    texts: {
      ...{ placement_text: placement, title_bold: true, subtext_color: '#b7c0d6' },
      ...{ show_title: true, show_subtext: true, show_subsubtext: true, show_progress: true },
    },
  }
  // The filter tile has no size of its own, so it gets that of a widescreen tile.
  const railsType = kind === 'Filter' ? 'Widescreen' : kind
  // Tiles get three quarters of the standard height of their type, so a height of 200 would become
  // 150.
  const sizing = getRailSizing({ styling, railsType, height: 0.75 * TileHeight(railsType), applyScaler: false })
  return (
    <Section name={name} top>
      {items.map((item, index) => (
        <Kind
          key={item._id}
          {...{ item, styling, sizing, screenName }}
          elementType="Rails"
          focusOptions={{ focusKey: `${name}-${index}` }}
          onPress={pressed}
        />
      ))}
    </Section>
  )
}

/**
 * Selects just the name, and an empty hero list yields "Nothing" instead of an error.
 */
function LinkedTitle() {
  const name = useContentStore(state => state.hero.data[0]?.name)
  return (
    <Text testID="linked_title" style={{ color: '#ffffff', fontSize: s(10) }}>
      {name ?? 'Nothing'}
    </Text>
  )
}

// Tiles of several kinds with ribbons, tags and overlays.
export default function Tiles() {
  // The rows are plain function calls, not components, so a hook added to that function would
  // count as one of this page's hooks.
  return (
    <Screen style={{ flex: 1, backgroundColor: '#0e1424' }}>
      <ScrollView style={{ flex: 1 }}>
        <View style={{ padding: s(20), gap: s(16) }}>
          <Section name="Tags">
            {['Movies', 'Series', 'Radios', 'CatchupTV', 'Cams', 'Recordings'].map(type => (
              <ContentTag key={type} type={type} />
            ))}
            <ContentTag type="Channels" program={onAir} channel={news} />
            <BigTag label="Status" variant="status" />
            <Genres genres={genres} />
            <TagsChannels tags={['News']} />
            <LinkedTitle />
          </Section>
          {row(Widescreen, 'Widescreen', 'Below')}
          {row(Widescreen, 'Widescreen', 'Above')}
          {row(Widescreen, 'Widescreen', 'Hide', [slide, ...ITEMS.slice(0, 3)])}
          {row(Widescreen, 'Widescreen', 'Below', [recording], ScreenNames.Recordings)}
          {row(Rectangle, 'Rectangle', 'Below')}
          {row(Rectangle, 'Rectangle', 'Above')}
          {row(Square, 'Square', 'Below')}
          {row(Square, 'Square', 'Above')}
          {row(Round, 'Round', 'Hide')}
          {row(Filter, 'Filter', 'Below', ITEMS.slice(0, 4))}
          {row(Filter, 'Filter', 'Above', [series, ...ITEMS.slice(0, 3)])}
          {row(Filter, 'Filter', 'Above', [recording], ScreenNames.Recordings)}
          {row(Filter, 'Filter', 'Hide', ITEMS.slice(0, 1), ScreenNames.Seasons)}
        </View>
      </ScrollView>
    </Screen>
  )
}
