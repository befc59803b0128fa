// What no title of the demo reaches, with made-up records: &show=course, short, shared or rows. Made for a phone's window.
import { useState } from 'react'
import { s } from '../../src/app/layout/sizes'
import { appStore } from '../../src/app/stores/appStore'
import { profileStore } from '../../src/app/stores/profileStore'
import { ScreenWrapper } from '../../src/components/ScreenWrapper'
import { PlainText } from '../../src/components/texts/PlainText'
import { registerAdapters } from '../../src/content/adapters/registerAdapters'
import { NetworkProvider } from '../../src/content/connection/network'
import type { DetailsShellContext } from '../../src/details/core/DetailsScreenShell'
import { detailsActions } from '../../src/details/core/detailsActions'
import { initialDetailsState } from '../../src/details/core/detailsStore'
import { ActorsRowText } from '../../src/details/portrait/lists/ActorsRowText'
import { DescriptionRowSleek } from '../../src/details/portrait/texts/DescriptionRowSleek'
import { NeonLine } from '../../src/details/rows/NeonLine'
import { ScrollWrapper } from '../../src/details/rows/ScrollWrapper'
import type { DetailsItem } from '../../src/details/service/detailsItem'
import { StandardPortraitContent } from '../../src/details/standard/DetailsStandardPortrait'
import { View } from '../../src/focus/primitives'
import { getProgressStyles } from '../../src/styles/elementStyles'

registerAdapters()
profileStore.getState().setProfile({ id: 'a1' })

const english = (t: string) => [{ l: 'English', t }]
const sentence = 'Every knot was once somebody’s answer to a rope that would not hold. '
const title = {
  _id: 'knots',
  name: 'Knots for Landlubbers',
  released: '2025',
  runtime: '95',
  images: { poster: 'm9-poster.jpg', widescreen: 'm9-widescreen.jpg' },
  translations: english(sentence.repeat(12)),
  genres: [english('Adventure')],
  parental: { rating: '6,PG' },
  actors: [{ name: 'Ida Brenner' }, { name: 'Old Halvard' }],
}
const lessons = Array.from({ length: 30 }, (_, index) => ({
  _id: `knot-${index + 1}`,
  number: index + 1,
  name: ['The Bowline', 'Two Half Hitches', 'The Figure of Eight'][index % 3],
  duration: String(300 + 60 * index),
  images: { widescreen: `s1-1-${(index % 3) + 1}-still.jpg` },
  translations: english(sentence),
}))
const itemOf = (_contentType: string, more?: object) => ({ ...title, _contentType, ...more }) as unknown as DetailsItem

const PAGES: Record<string, [screenName: string, item: DetailsItem]> = {
  course: ['Course', itemOf('Courses', { lessons })],
  short: ['Short', itemOf('Shorts')],
  shared: ['Course', itemOf('Courses', { lessons })],
}

const show = new URLSearchParams(location.search).get('show') ?? 'course'
const { screens = [] } = appStore.getState().application
const styling = screens.find(screen => screen?.type === 'Course Details')?.hero?.[0]?.details_top ?? {}
const nothing = () => {}

export default function Details() {
  const page = PAGES[show]
  return (
    <NetworkProvider>
      <ScreenWrapper style={{ flex: 1 }}>
        {page ? <Page screenName={page[0]} data={page[1]} /> : <Rows />}
      </ScreenWrapper>
    </NetworkProvider>
  )
}

function Page({ screenName, data }: { screenName: string; data: DetailsItem }) {
  const [played, setPlayed] = useState('')
  const gates = { askCode: nothing, offerUpsell: nothing, offerPurchase: nothing }
  const idle = { screenName, originalItem: undefined, dispatch: nothing }
  const shell: DetailsShellContext = {
    ...idle,
    data,
    channel: undefined,
    progressStyle: getProgressStyles(),
    detailsState: initialDetailsState,
    actions: {
      ...detailsActions({ ...idle, title: undefined, gates }),
      handlePlayCourseLesson: (_lesson, index) => setPlayed(`Plays lesson ${index + 1}`),
    },
  }
  return (
    <>
      <StandardPortraitContent
        shell={shell}
        styling={styling}
        contentScreensAvailable={false}
        isFromSocialSharing={show === 'shared'}
      />
      {played && <PlainText size="text-lg">{played}</PlainText>}
    </>
  )
}

function Rows() {
  const film = { item: itemOf('Movies'), type: 'Movie' }
  return (
    <ScrollWrapper>
      <View style={{ padding: s(15), gap: s(12) }}>
        <NeonLine width={300} />
        <ActorsRowText {...film} />
        <DescriptionRowSleek {...film} styling={styling} />
      </View>
    </ScrollWrapper>
  )
}
