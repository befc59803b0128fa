import { type ReactNode, useEffect, useState } from 'react'
import { useFocusEffectBackHandler } from '../../src/app/backHandler'
import { Dropdown } from '../../src/components/Dropdown/Dropdown'
import { FocusableLoader } from '../../src/components/FocusableLoader'
import { Pressable } from '../../src/components/Pressable'
import { Text } from '../../src/components/Text'
import { showToast } from '../../src/components/toasts/showToast'
import { ToastHost } from '../../src/components/toasts/ToastHost'
import { View } from '../../src/focus/primitives'
import { Screen } from '../../src/focus/Screen'
import { useFocusStyles } from '../../src/styles/focusStyles'
import { useGlobalStyles } from '../../src/styles/globalStyles'

const seasons = [{ number: 1 }, { number: 2 }, { number: 3 }]
const genres = [
  ...['Adventure', 'Animation', 'Biography', 'Comedy', 'Crime', 'Documentary', 'Drama', 'Family', 'Fantasy', 'History'],
  ...['Horror', 'Music', 'Mystery', 'Nature', 'News', 'Quiz', 'Romance', 'Science fiction', 'Short films', 'Sport'],
  ...['Stand-up', 'Talk', 'Theatre', 'Thriller', 'Travel', 'War', 'Western'],
]
const dates = Array.from({ length: 7 }, (_, day) => ({ date: `2026-03-0${day + 1}` }))
const categories = [{ name: 'All channels' }, { name: 'Channels in the language of the region and its neighbours' }]
const languages = [{ name: 'English' }, { name: 'Deutsch' }]

function Button({ name, focusKey, onPress }: { name: string; focusKey: string; onPress: () => void }) {
  const { getPressable, getPressableText } = useGlobalStyles()
  return (
    <Pressable
      animatorOptions={useFocusStyles({ elementType: 'Buttons' })}
      focusOptions={{ focusKey }}
      onPress={onPress}
      style={{ ...getPressable('primary'), paddingVertical: 20, paddingHorizontal: 36 }}
    >
      <Text style={{ color: getPressableText('primary').color, fontSize: 26 }}>{name}</Text>
    </Pressable>
  )
}

const Row = ({ name, children }: { name: string; children: ReactNode }) => (
  <View style={{ gap: 16 }}>
    <Text style={{ color: '#8e9ab8', fontSize: 24 }}>{name}</Text>
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 24 }}>{children}</View>
  </View>
)

// Content that takes a while before there is anything to focus.
function SlowContent({ onClose }: { onClose: () => void }) {
  const [isReady, setReady] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), 1000)
    return () => clearTimeout(timer)
  }, [])
  return (
    <View testID="slow_content" style={{ position: 'absolute', inset: 0, padding: 60, backgroundColor: '#0e1424' }}>
      {isReady && (
        <Screen style={{ alignItems: 'flex-start' }}>
          <Button name="Loaded. Back to the menus" focusKey="loaded" onPress={onClose} />
        </Screen>
      )}
    </View>
  )
}

// Dropdowns of several kinds, toasts of every variant, and a screen that is loaded behind a loader.
export default function Menus() {
  const { getDropdown } = useGlobalStyles()
  const [season, setSeason] = useState('Season 1')
  const [genre, setGenre] = useState('Thriller')
  const [date, setDate] = useState('Mar 3, 2026')
  const [category, setCategory] = useState('All channels')
  const [chosen, setChosen] = useState<readonly string[]>(['English'])
  const [isLoading, setLoading] = useState(false)
  const [backs, setBacks] = useState(0)
  useFocusEffectBackHandler(() => {
    setBacks(count => count + 1)
    return true
  }, [])

  const styling = getDropdown('dropdown')
  return (
    <Screen style={{ flex: 1, justifyContent: 'space-between', padding: 60, backgroundColor: '#0e1424' }}>
      <Row name="Dropdowns">
        <Dropdown
          type="Seasons"
          dataIn={seasons}
          value={season}
          setSelection={index => setSeason(`Season ${index + 1}`)}
          styling={styling}
          width={280}
          focusOptions={{ focusKey: 'seasons' }}
        />
        <Dropdown
          type="Genres"
          dataIn={genres}
          value={genre}
          setSelection={setGenre}
          styling={styling}
          width={320}
          focusOptions={{ focusKey: 'genres' }}
        />
        <Dropdown
          type="Dates"
          dataIn={dates}
          value={date}
          setSelection={(_, index) => setDate(`Mar ${index + 1}, 2026`)}
          styling={styling}
          width={300}
          height={300}
          focusOptions={{ focusKey: 'dates' }}
        />
        <Dropdown
          type="Languages"
          dataIn={languages}
          isMultiselect
          value={chosen}
          setSelection={setChosen}
          styling={styling}
          width={320}
          focusOptions={{ focusKey: 'languages' }}
        />
        <Dropdown
          type="Categories"
          dataIn={categories}
          value={category}
          setSelection={setCategory}
          styling={styling}
          width={300}
          disabled
          focusOptions={{ focusKey: 'disabled' }}
        />
      </Row>
      <Row name="Toasts">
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
      </Row>
      <Row name="Loader">
        <Button name="Load a screen" focusKey="load" onPress={() => setLoading(true)} />
      </Row>
      <Row name={`Far down. Back pressed: ${backs}`}>
        <Dropdown
          type="Categories"
          dataIn={categories}
          value={category}
          setSelection={setCategory}
          styling={styling}
          width={320}
          menuWidth={640}
          focusOptions={{ focusKey: 'categories' }}
        />
      </Row>
      {isLoading && (
        <FocusableLoader>
          <SlowContent onClose={() => setLoading(false)} />
        </FocusableLoader>
      )}
      <ToastHost />
    </Screen>
  )
}
