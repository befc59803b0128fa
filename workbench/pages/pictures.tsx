/*
 * Shows image components, badges and small widgets in sections, followed by sixty plain rails in
 * the same vertical list. `sections` maps a heading to a function that draws its content, and
 * `rows` puts those headings before the rail names. The list looks each name up in `sections` to
 * decide between a section and a rail. Tiles in both use their focus key as the id of a title, as
 * the name of their picture and as the entry in the favourites, so a press changes the store and
 * the heart icon can follow.
 */
import type { ReactNode } from 'react'
import { addresses } from '../../src/base/app/deployment/globals'
import { getCorrectStoragePrefix } from '../../src/base/app/items/storagePrefix'
import { s } from '../../src/base/app/layout/sizes'
import { useVerticalHoldGate } from '../../src/base/app/performance/useVerticalHoldGate'
import { profileStore } from '../../src/base/app/stores/profileStore'
import { FavoriteIcon } from '../../src/kit/components/badges/FavoriteIcon'
import { PlayIcon } from '../../src/kit/components/badges/PlayIcon'
import { ProviderLogoBar } from '../../src/kit/components/badges/ProviderLogoBar'
import { FadeIn } from '../../src/kit/components/FadeIn'
import { GradientOverlay } from '../../src/kit/components/gradients/GradientOverlay'
import { GRADIENT_TYPES, type GradientType } from '../../src/kit/components/gradients/types'
import { RemoteSVG } from '../../src/kit/components/icons/RemoteSVG'
import { Image } from '../../src/kit/components/images/Image'
import { RemoteImage } from '../../src/kit/components/images/RemoteImage'
import { RemoteImageByArea } from '../../src/kit/components/images/RemoteImageByArea'
import { RemoteImageHeight } from '../../src/kit/components/images/RemoteImageHeight'
import { RemoteImageHeightWidth } from '../../src/kit/components/images/RemoteImageHeightWidth'
import { TileImage } from '../../src/kit/components/images/TileImage'
import { Pressable } from '../../src/kit/components/Pressable'
import { CircularProgress } from '../../src/kit/components/progress/CircularProgress'
import { ProgramTime } from '../../src/kit/components/progress/ProgramTime'
import { ProgressBar } from '../../src/kit/components/progress/ProgressBar'
import { RedirectBanner } from '../../src/kit/components/RedirectBanner'
import { HTMLRenderer } from '../../src/kit/components/texts/HTMLRenderer'
import { SlidingText } from '../../src/kit/components/texts/SlidingText'
import { Text } from '../../src/kit/components/texts/Text'
import { VersionCode } from '../../src/kit/components/VersionCode'
import { ItemSizeEvaluator } from '../../src/kit/focus/lists/ItemSizeEvaluator'
import { VerticalList } from '../../src/kit/focus/lists/VerticalList'
import { View } from '../../src/kit/focus/primitives'
import { Screen } from '../../src/kit/focus/Screen'
import { useFocusStyles } from '../../src/kit/styles/focusStyles'
import { registerAdapters } from '../../src/services/content/adapters/registerAdapters'
import { showProviderLogo } from '../providerLogo'
import { Section } from '../Section'

const WIDTH = s(150)
const HEIGHT = s(84)
/**
 * The picture fills the whole tile here, so content and image have equal sizes.
 */
const sizing = {
  contentWidth: WIDTH,
  contentHeight: HEIGHT,
  imageWidth: WIDTH,
  imageHeight: HEIGHT,
}
const rail = { type: 'Rectangle', content: {}, texts: {}, override: { icons: { show_play: true } } }

/**
 * Adds the file extension and passes the wanted size on, so callers give only a bare name such as
 * `play-widescreen`.
 */
const imageUrl = (name: string, width: number, height: number) =>
  getCorrectStoragePrefix({ imageUrl: `${name}.jpg`, contentType: 'Movies', width, height })
/**
 * The base address is read at each call and not once at import.
 */
const artUrl = (name: string) => `${addresses().contentCdn}art/${name}.svg`

registerAdapters()

// Nobody is signed in here, so favourites are only changed in the store.
function toggleFavorite(id: string) {
  // Reads the store at the moment of the press, so the toggle works from the current favourites
  // and needs no subscription.
  const { profileStripped, setProfileStripped } = profileStore.getState()
  // A missing profile or a missing list counts as no favourites, so the first press works too.
  const favorites = profileStripped?.favorites?.movies ?? []
  // Makes a new array in both cases and leaves the stored one unchanged. With a and b stored,
  // toggling a gives b alone, and toggling it again gives b, a: a title that returns goes to the
  // end.
  const movies = favorites.includes(id) ? favorites.filter(other => other !== id) : [...favorites, id]
  // The profile that is passed on has only this id and the movies, whatever the earlier one
  // contained.
  setProfileStripped({ id: 'viewer', favorites: { movies } })
}

/** A press adds the tile to the favourites, or removes it. */
function Tile({ focusKey, children }: { focusKey: string; children?: ReactNode }) {
  // The id has to equal the one given to `toggleFavorite`, otherwise the icon would look for a
  // different title than the press stores. Two tiles with the same focus key would also share
  // their favourite.
  const title = { _id: focusKey, _contentType: 'Movies' }
  return (
    <Pressable
      animatorOptions={useFocusStyles({ elementType: 'Rails' })}
      focusOptions={{ focusKey }}
      onPress={() => toggleFavorite(focusKey)}
      testID={focusKey}
      style={{ width: WIDTH, height: HEIGHT, borderRadius: s(4) }}
    >
      <TileImage
        uri={imageUrl(`${focusKey}-widescreen`, WIDTH, HEIGHT)}
        width="100%"
        height="100%"
        borderRadius={s(2)}
        testID={`${focusKey}_image`}
      />
      <FavoriteIcon data={title} sizing={sizing} listType="Rectangle" testID={`${focusKey}_favorite`} />
      {children}
    </Pressable>
  )
}

/**
 * The last two digits of the circle colour are its opacity: hexadecimal 33 is 51 of 255, or 20
 * percent.
 */
const ring = { circleColor: '#ffffff33', strokeColor: '#ffb454' }
/**
 * Mixes real tags with tags written as character references, which become markup only when the
 * text is decoded. The image handler, the script and the last link would each set `window.wasRun`,
 * so that flag tells whether code from the text has run.
 */
const operatorText = `<h2>Good evening.</h2>&lt;p&gt;Stored as references, with <b>bold</b> words &amp; a
  <a href="https://example.org">link</a>.&lt;/p&gt;<img src="" onerror="window.wasRun = true">
  &lt;script&gt;window.wasRun = true&lt;/script&gt;<a href="javascript:window.wasRun = true">No link</a>`

// Uses the same name as the provider of the `ProviderLogoBar` below, and runs at import, before
// that tile is drawn.
showProviderLogo('Studio')

/**
 * The values are functions, so a section creates its elements only when its row is rendered. The
 * keys serve as headings and as list data, and must not look like "Row 5", or a rail would turn
 * into a section. Among the samples are edge cases: a ring with progress 1.5, pictures named
 * `missing`, and a programme whose end lies 3600 seconds, one hour, after its start.
 */
const sections: Record<string, () => ReactNode> = {
  'Badges and progress on tiles': () => (
    <>
      <Tile focusKey="play">
        <PlayIcon sizing={sizing} listType="Rectangle" styling={rail} />
      </Tile>
      <Tile focusKey="provider">
        <ProviderLogoBar provider={{ name: 'Studio' }} sizing={sizing} testIDPrefix="mixed" />
      </Tile>
      <Tile focusKey="watched">
        <View style={{ position: 'absolute', bottom: s(6), left: s(8) }}>
          <ProgressBar width={WIDTH - s(16)} progress={40} />
        </View>
      </Tile>
      <TileImage uri={`${addresses().contentCdn}missing.jpg`} width={WIDTH} height={HEIGHT} testID="broken" />
      <CircularProgress {...ring} size={s(28)} />
      <CircularProgress {...ring} size={s(28)} progress={0.3} />
      <CircularProgress {...ring} size={s(28)} progress={1.5} />
      <CircularProgress {...ring} size={s(28)} indeterminate={false} />
      <ProgramTime start={1767040200} end={1767043800} />
    </>
  ),
  'Images that keep their aspect ratio': () => (
    <>
      <RemoteImage uri={artUrl('logo')} desiredWidth={s(120)} />
      <RemoteImageHeight uri={artUrl('logo')} desiredHeight={s(40)} />
      <RemoteImageByArea uri={artUrl('logo')} targetArea={s(60) * s(60)} maxWidth={s(100)} />
      <RemoteImageHeightWidth uri={artUrl('icon')} desiredWidth={s(100)} desiredHeight={s(50)} />
      <RemoteSVG uri={artUrl('icon')} width={s(40)} height={s(40)} />
      <RemoteSVG uri={artUrl('icon')} width={s(40)} height={s(40)} fill="#ffb454" testID="tinted" />
      <RemoteSVG uri={artUrl('missing')} width={s(40)} height={s(40)} fill="#ffb454" testID="missing_drawing" />
    </>
  ),
  // The sliding text sits in a box that is narrower than its sentence, which gives it a reason to
  // move.
  Texts: () => (
    <>
      <View style={{ width: s(160) }}>
        <SlidingText testID="sliding" duration={2000} style={{ color: '#ffffff', fontSize: s(14) }}>
          A plan with a name that is far too long for its box
        </SlidingText>
      </View>
      <HTMLRenderer html={operatorText} contentWidth={s(300)} />
      <FadeIn duration={1000}>
        <Text style={{ color: '#ffffff', fontSize: s(14) }}>Fades in</Text>
      </FadeIn>
      <View style={{ width: s(80), height: s(30) }}>
        <VersionCode />
      </View>
    </>
  ),
  Banner: () => <RedirectBanner />,
  // Draws one sample for each key of `GRADIENT_TYPES`, so a new type appears without a change
  // here. The picture is requested at 290 by 164 units, twice the box of 145 by 82 in both
  // directions. The gradient comes after the picture and before the label, so it covers the one
  // and not the other.
  Gradients: () =>
    (Object.keys(GRADIENT_TYPES) as GradientType[]).map(type => (
      <View key={type} style={{ width: s(145), height: s(82), overflow: 'hidden' }}>
        <Image uri={imageUrl('harbour-background', s(290), s(164))} style={{ width: '100%', height: '100%' }} />
        <GradientOverlay type={type} />
        <Text style={{ position: 'absolute', left: s(8), bottom: s(6), color: '#ffffff', fontSize: s(10) }}>
          {type}
        </Text>
      </View>
    )),
}

/**
 * Five headings and sixty rails make 65 rows. Focus keys use the position in this array, so the
 * rail named "Row 0" has the keys `row-5-0` to `row-5-11`.
 */
const rows = [...Object.keys(sections), ...Array.from({ length: 60 }, (_, row) => `Row ${row}`)]

// Image components and small widgets, above enough rails to hold an arrow key.
export default function Pictures() {
  useVerticalHoldGate()
  // Each section gets an extra tile at its end, so even one that only draws, such as Gradients,
  // has something that can take the focus. In the rails `itemSize` must stay equal to the width of
  // a Tile, because the list is told this size in advance.
  return (
    <Screen style={{ flex: 1, backgroundColor: '#0e1424' }}>
      <VerticalList
        data={rows}
        viewportOffset={s(30)}
        itemSeperatorSize={s(16)}
        renderItem={({ item: name, index: row }) =>
          sections[name] ? (
            <View style={{ paddingHorizontal: s(20) }}>
              <Section name={name}>
                {sections[name]()}
                <Tile focusKey={`section-${row}`} />
              </Section>
            </View>
          ) : (
            <ItemSizeEvaluator
              data={Array.from({ length: 12 }, (_, column) => column)}
              horizontal
              focusKey={`row-${row}`}
              itemSize={WIDTH}
              itemSeperatorSize={s(10)}
              contentContainerStyle={{ paddingLeft: s(20), paddingRight: s(20) }}
              viewportOffset={s(20)}
              renderItem={({ index }) => <Tile focusKey={`row-${row}-${index}`} />}
            />
          )
        }
      />
    </Screen>
  )
}
