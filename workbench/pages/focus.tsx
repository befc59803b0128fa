import { type ReactNode, useEffect, useState } from 'react'
import type { Route } from '../../src/base/app/routes/routeTree'
import { registerScreens } from '../../src/base/app/routes/screenRegistry'
import { FocusGroup } from '../../src/kit/focus/FocusGroup'
import { FocusPressable } from '../../src/kit/focus/FocusPressable'
import { setFocus } from '../../src/kit/focus/focus'
import { ItemSizeEvaluator } from '../../src/kit/focus/lists/ItemSizeEvaluator'
import { VerticalList } from '../../src/kit/focus/lists/VerticalList'
import { Overlay } from '../../src/kit/focus/Overlay'
import { Text, View } from '../../src/kit/focus/primitives'
import { Screen } from '../../src/kit/focus/Screen'
import { Stack } from '../../src/shell/navigation/Stack'
import { Box } from '../Box'

const Row = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', gap: 20, padding: 20 }}>{children}</View>
)

function Dialog({ offset, children }: { offset: number; children: ReactNode }) {
  return (
    <Overlay>
      <Screen style={{ position: 'absolute', left: offset, top: offset, padding: 20, backgroundColor: '#405060' }}>
        {children}
      </Screen>
    </Overlay>
  )
}

function useDelay(ms: number): boolean {
  const [isOver, setOver] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setOver(true), ms)
    return () => clearTimeout(timer)
  }, [ms])
  return isOver
}

const DelayedRow = () =>
  useDelay(300) && (
    <Row>
      <Box focusKey="late-0" />
      <Box focusKey="late-1" hasPreferredFocus />
    </Row>
  )

/** Dialogs over each other, and over a page that is still loading. */
function Dialogs() {
  const [open, setOpen] = useState(0)
  const [isBusy, setBusy] = useState(false)
  const [isLoading, setLoading] = useState(false)
  const work = () => {
    setBusy(true)
    setTimeout(() => setBusy(false), 300)
  }
  return (
    <View>
      <Row>
        <Box focusKey="page-0" />
        <Box focusKey="open" onPress={() => setOpen(1)} />
        <Box
          focusKey="open-and-load"
          onPress={() => {
            setOpen(1)
            setLoading(true)
          }}
        />
      </Row>
      {isLoading && <DelayedRow />}
      {open > 0 && (
        <Dialog offset={300}>
          {!isBusy && (
            <Row>
              <Box focusKey="work" onPress={work} />
              <Box focusKey="close" hasPreferredFocus onPress={() => setOpen(0)} />
              <Box focusKey="more" onPress={() => setOpen(2)} />
            </Row>
          )}
          {open > 1 && <DelayedRow />}
        </Dialog>
      )}
      {open > 1 && (
        <Dialog offset={500}>
          <Row>
            <Box focusKey="close" onPress={() => setOpen(1)} />
            <Box focusKey="close-all" onPress={() => setOpen(0)} />
          </Row>
        </Dialog>
      )}
    </View>
  )
}

/** A dialog that leads to another page, and is still open when its own page returns. */
function Pages() {
  const [names, setNames] = useState(['Home'])
  const routes = names.map(name => ({ key: name, name, params: { go: setNames } }))
  return <Stack state={{ index: names.length - 1, routes }} />
}

const navigateOf = (route: Route) => route.params?.go as (names: string[]) => void

registerScreens({
  Home: ({ route }) => {
    const [isOpen, setOpen] = useState(false)
    return (
      <Screen>
        <Row>
          <Box focusKey="page-0" />
          <Box focusKey="open" onPress={() => setOpen(true)} />
          <Box
            focusKey="leave-and-open"
            onPress={() => {
              setOpen(true)
              navigateOf(route)(['Home', 'Movie'])
            }}
          />
        </Row>
        {isOpen && (
          <Dialog offset={300}>
            <Row>
              <Box focusKey="close" onPress={() => setOpen(false)} />
              <Box focusKey="leave" onPress={() => navigateOf(route)(['Home', 'Movie'])} />
            </Row>
          </Dialog>
        )}
      </Screen>
    )
  },
  Movie: ({ route }) => (
    <Screen>
      <Row>
        <Box focusKey="return" onPress={() => navigateOf(route)(['Home'])} />
      </Row>
    </Screen>
  ),
})

/** Two `Screen`s of one group beside a menu: only the newer one can have the focus. */
function Screens() {
  const [isOpen, setOpen] = useState(false)
  return (
    <View style={{ flexDirection: 'row' }}>
      <FocusGroup focusKey="menu">
        <Box focusKey="menu-0" />
      </FocusGroup>
      <View>
        <Screen focusOptions={{ group: 'content' }}>
          <Row>
            <Box focusKey="first-0" />
            <Box focusKey="first-1" onPress={() => setOpen(true)} />
          </Row>
        </Screen>
        {isOpen && (
          <Screen focusOptions={{ group: 'content' }}>
            <Row>
              <Box focusKey="second-0" onPress={() => setOpen(false)} />
            </Row>
          </Screen>
        )}
      </View>
    </View>
  )
}

/** A grid with thousands of cells beside another element. A cell is removed when it is pressed. */
function Grid() {
  const [items, setItems] = useState(() => Array.from({ length: 5002 }, (_, id) => ({ id })))
  return (
    <View style={{ flex: 1 }}>
      <Row>
        <Box focusKey="far" onPress={() => setFocus('cell-4996')} />
      </Row>
      <View style={{ flex: 1, flexDirection: 'row' }}>
        <View style={{ flex: 1 }}>
          <ItemSizeEvaluator
            data={items}
            type="grid"
            numColumns={5}
            itemSize={200}
            itemSeperatorSize={20}
            focusKey="cell"
            renderItem={({ item, index }) => (
              <Box
                focusKey={`cell-${index}`}
                height={200}
                onPress={() => setItems(items.filter(({ id }) => id !== item.id))}
              />
            )}
          />
        </View>
        <Box focusKey="beside" height={900} />
      </View>
    </View>
  )
}

const tiles = Array.from({ length: 20 }, (_, id) => ({ id }))

const Rail = ({ name }: { name: string }) => (
  <ItemSizeEvaluator
    horizontal
    data={tiles}
    focusKey={name}
    itemSeperatorSize={10}
    renderItem={({ index }) => <Box focusKey={`${name}-${index}`} width={200} height={180} />}
  />
)

const DelayedRail = ({ index }: { index: number }) =>
  useDelay(400 + ((index * 7) % 13) * 100) && <Rail name={`row-${index}`} />

/** Rows that get their content, and so their height, at different times. */
const DelayedRows = () => (
  <VerticalList
    data={Array.from({ length: 40 }, (_, id) => ({ id }))}
    itemSeperatorSize={10}
    viewportOffset={120}
    renderItem={({ index }) => (index === 2 ? <Rail name="row-2" /> : <DelayedRail index={index} />)}
  />
)

const focusedRow = () => Number(document.querySelector('[data-focused]')?.textContent?.split('-')[1])

/** Rows that are added, removed and moved all the time. Sometimes the focused row moves to the front. */
function ChangingRows() {
  const [rows, setRows] = useState(() => Array.from({ length: 30 }, (_, id) => ({ id })))
  useEffect(() => {
    let step = 0
    const change = () => {
      step++
      setRows(rows => {
        const focused = rows.findIndex(({ id }) => id === focusedRow())
        const at = step % 2 === 0 && focused > 0 ? focused : (step * 7919) % rows.length
        const others = rows.filter((_, index) => index !== at)
        if (step % 6 === 3) return others
        if (step % 6 === 1) return [...rows.slice(0, at), { id: 100 + step }, ...rows.slice(at)]
        return [...rows.slice(at, at + 1), ...others]
      })
    }
    const timer = setInterval(change, 150)
    return () => clearInterval(timer)
  }, [])
  return (
    <VerticalList
      data={rows}
      itemSeperatorSize={10}
      viewportOffset={120}
      renderItem={({ item }) => <Rail name={`row-${item.id}`} />}
    />
  )
}

/** Elements that name their neighbours, can't have the focus, or disappear when they are pressed. */
function Neighbours() {
  const [presses, setPresses] = useState(0)
  const [chips, setChips] = useState(['red', 'green', 'blue'])
  return (
    <View>
      <Row>
        <Box focusKey="itself" nextFocusDown="itself" nextFocusRight={['nobody', 'blocked']} />
        <Box focusKey="passed-over" />
        <Box focusKey="blocked" nextFocusLeft="non-existing-key" />
        <Box focusKey={`pressed-${presses}`} focusable={false} onPress={() => setPresses(presses + 1)} />
      </Row>
      <Row>
        {chips.map(chip => (
          <Box key={chip} focusKey={chip} onPress={() => setChips(chips.filter(other => other !== chip))} />
        ))}
      </Row>
    </View>
  )
}

/** A pressable element that can't have the focus, around one that can. */
function Nested() {
  const [events, setEvents] = useState<string[]>([])
  const addEvent = (what: string) => setEvents(before => [...before, what])
  return (
    <FocusPressable
      testID="outer"
      focusable={false}
      style={{ width: 600, padding: 60 }}
      onPress={() => addEvent('outer')}
      onLongPress={() => addEvent('long')}
      onLayout={({ nativeEvent }) => addEvent(`${nativeEvent.layout.width}px`)}
    >
      <Box focusKey="inner" onPress={() => addEvent('inner')} />
      <Text testID="events" numberOfLines={1} style={{ color: '#fff', height: 20 }}>
        {events.join(' ')}
      </Text>
    </FocusPressable>
  )
}

const cases: Record<string, () => ReactNode> = {
  dialogs: Dialogs,
  pages: Pages,
  screens: Screens,
  grid: Grid,
  late: DelayedRows,
  restless: ChangingRows,
  neighbours: Neighbours,
  nested: Nested,
}

// Difficult cases for the focus. The query selects one: &case=dialogs
export default function Focus() {
  const Case = cases[new URLSearchParams(location.search).get('case') ?? 'dialogs'] ?? Dialogs
  return (
    <Screen style={{ flex: 1, backgroundColor: '#10141c' }}>
      <Case />
    </Screen>
  )
}
