/*
 * Puts dropdowns, toast buttons and a slow page behind a loader on one screen. Each choice in a
 * dropdown is turned into a label and stored in state, which comes back to the dropdown as its
 * value. Toast buttons call `showToast`, and the `ToastHost` at the end of the page is there to
 * display the messages. The loader button mounts SlowContent, whose own button unmounts it again
 * through `onClose`. Back presses that reach this page are counted in a section title.
 */
import { useEffect, useState } from 'react'
import { s } from '../../src/base/app/layout/sizes'
import { useFocusEffectBackHandler } from '../../src/base/app/routes/backHandler'
import { Dropdown } from '../../src/kit/components/dropdown/Dropdown'
import { FocusableLoader } from '../../src/kit/components/FocusableLoader'
import { ScreenWrapper } from '../../src/kit/components/ScreenWrapper'
import { showToast } from '../../src/kit/components/toasts/showToast'
import { ToastHost } from '../../src/kit/components/toasts/ToastHost'
import { View } from '../../src/kit/focus/primitives'
import { Screen } from '../../src/kit/focus/Screen'
import { useGlobalStyles } from '../../src/kit/styles/globalStyles'
import { Button } from '../Button'
import { Section } from '../Section'

const seasons = [{ number: 1 }, { number: 2 }, { number: 3 }]
/**
 * The three spreads form one flat, alphabetical list of 27 names, long enough for a menu that has
 * to scroll.
 */
const genres = [
  ...['Adventure', 'Animation', 'Biography', 'Comedy', 'Crime', 'Documentary', 'Drama', 'Family', 'Fantasy', 'History'],
  ...['Horror', 'Music', 'Mystery', 'Nature', 'News', 'Quiz', 'Romance', 'Science fiction', 'Short films', 'Sport'],
  ...['Stand-up', 'Talk', 'Theatre', 'Thriller', 'Travel', 'War', 'Western'],
]
/**
 * `day` runs from 0 to 6, which gives 2026-03-01 to 2026-03-07. The zero in the text is fixed, so
 * the pattern gives two-digit days only up to a length of nine.
 */
const dates = Array.from({ length: 7 }, (_, day) => ({ date: `2026-03-0${day + 1}` }))
/**
 * The second name is much longer than the first, which shows how a narrow dropdown and its menu
 * handle long text.
 */
const categories = [{ name: 'All channels' }, { name: 'Channels in the language of the region and its neighbours' }]

// Content that takes a second before it has a focusable element.
function SlowContent({ onClose }: { onClose: () => void }) {
  const [isReady, setReady] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), 1000)
    // Stops the timer if the content is unmounted within the second, so no state is set
    // afterwards.
    return () => clearTimeout(timer)
  }, [])
  // The outer view covers the page from the first render. The Screen and its button are mounted
  // only when `isReady` turns true, so until then nothing in here can take the focus.
  return (
    <View testID="slow_content" style={{ position: 'absolute', inset: 0, padding: s(30), backgroundColor: '#0e1424' }}>
      {isReady && (
        <Screen style={{ alignItems: 'flex-start' }}>
          <Button name="Loaded. Back to the menus" focusKey="loaded" onPress={onClose} />
        </Screen>
      )}
    </View>
  )
}

// Dropdowns, toasts, and a page that loads behind a loader.
export default function Menus() {
  const { getDropdown } = useGlobalStyles()
  // The label is made from the position that the Seasons dropdown passes first: position 2 becomes
  // "Season 3". The label has to keep this form to match the initial value.
  const [season, setSeason] = useState('Season 1')
  const [genre, setGenre] = useState('Thriller')
  // The Dates dropdown uses the second argument of its callback, the position, and ignores the
  // first. Position 2 gives "Mar 3, 2026", the same text as this initial value.
  const [date, setDate] = useState('Mar 3, 2026')
  // Two dropdowns share this value, the disabled one at the top and the one far down. A choice in
  // the lower one therefore changes the text of both.
  const [category, setCategory] = useState('All channels')
  const [isLoading, setLoading] = useState(false)
  const [backs, setBacks] = useState(0)
  useFocusEffectBackHandler(() => {
    // The updater form counts from the latest value, so the handler can keep an empty dependency
    // list and still count every press that it receives.
    setBacks(count => count + 1)
    // True marks the press as handled, as in React Native's back handler.
    return true
  }, [])

  // Collects the props that the dropdowns have in common. The result is spread last in each of
  // them, so it wins over an earlier prop with the same name. The width is given unscaled, because
  // `s` is applied here.
  const dropdown = (focusKey: string, width: number) => ({
    styling: getDropdown('dropdown'),
    width: s(width),
    focusOptions: { focusKey },
  })
  return (
    <ScreenWrapper style={{ flex: 1, justifyContent: 'space-between', padding: s(30) }}>
      <Section name="Dropdowns">
        <Dropdown
          type="Seasons"
          dataIn={seasons}
          value={season}
          setSelection={index => setSeason(`Season ${index + 1}`)}
          {...dropdown('seasons', 140)}
        />
        <Dropdown type="Genres" dataIn={genres} value={genre} setSelection={setGenre} {...dropdown('genres', 160)} />
        <Dropdown
          type="Dates"
          dataIn={dates}
          value={date}
          setSelection={(_, index) => setDate(`Mar ${index + 1}, 2026`)}
          height={s(150)}
          {...dropdown('dates', 150)}
        />
        <Dropdown
          type="Categories"
          dataIn={categories}
          value={category}
          setSelection={setCategory}
          disabled
          {...dropdown('disabled', 150)}
        />
        <Dropdown type="Genres" dataIn={[]} value="None" setSelection={setGenre} {...dropdown('without-choices', 90)} />
      </Section>
      <Section name="Toasts">
        <Button name="Success" focusKey="success" onPress={() => showToast('saved_to_playlist')} />
        <Button
          name="Success with a name"
          focusKey="recorded"
          onPress={() => showToast('recording_success', 'success', { subtitle: 'News', subtitleLiteral: true })}
        />
        <Button
          name="Error"
          focusKey="error"
          onPress={() => showToast('error', 'error', { subtitle: 'playlist_limit_reached' })}
        />
        <Button
          name="Warning"
          focusKey="warning"
          onPress={() => showToast('The disk is almost full', 'warning', { literal: true })}
        />
        <Button
          name="Info"
          focusKey="info"
          onPress={() => showToast('A new version is there', 'info', { literal: true })}
        />
      </Section>
      <Section name="Loader">
        <Button name="Load a screen" focusKey="load" onPress={() => setLoading(true)} />
      </Section>
      <Section name={`Far down. Back pressed: ${backs}`}>
        <Dropdown
          type="Categories"
          dataIn={categories}
          value={category}
          setSelection={setCategory}
          menuWidth={s(320)}
          {...dropdown('categories', 160)}
        />
      </Section>
      {isLoading && (
        <FocusableLoader>
          <SlowContent onClose={() => setLoading(false)} />
        </FocusableLoader>
      )}
      <ToastHost />
    </ScreenWrapper>
  )
}
