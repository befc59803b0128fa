import { type ReactNode, useEffect, useState } from 'react'
import type { Route } from '../../src/app/routes/routeTree'
import { registerScreens } from '../../src/app/routes/screenRegistry'
import { FocusGroup } from '../../src/focus/FocusGroup'
import { FocusPressable } from '../../src/focus/FocusPressable'
import { setFocus } from '../../src/focus/focus'
import { ItemSizeEvaluator } from '../../src/focus/lists/ItemSizeEvaluator'
import { VerticalList } from '../../src/focus/lists/VerticalList'
import { Overlay } from '../../src/focus/Overlay'
import { Text, View } from '../../src/focus/primitives'
import { Screen } from '../../src/focus/Screen'
import { Stack } from '../../src/navigation/Stack'
import { Box } from '../Box'

const Row = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', gap: 20, padding: 20 }}>{children}</View>
)

function Dialog({ at, children }: { at: number; children: ReactNode }) {
  return (
    <Overlay>
      <Screen style={{ position: 'absolute', left: at, top: at, padding: 20, backgroundColor: '#405060' }}>
        {children}
      </Screen>
    </Overlay>
  )
}

function useLater(ms: number): boolean {
  const [isHere, setHere] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setHere(true), ms)
    return () => clearTimeout(timer)
  }, [ms])
  return isHere
}

const Late = () =>
  useLater(300) && (
    <Row>
      <Box focusKey="late-0" />
      <Box focusKey="late-1" hasPreferredFocus />
    </Row>
  )

/** A page that goes on loading under a dialog, and a second dialog over the first one, which loads too. */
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
      {isLoading && <Late />}
      {open > 0 && (
        <Dialog at={300}>
          {!isBusy && (
            <Row>
              <Box focusKey="work" onPress={work} />
              <Box focusKey="close" hasPreferredFocus onPress={() => setOpen(0)} />
              <Box focusKey="more" onPress={() => setOpen(2)} />
            </Row>
          )}
          {open > 1 && <Late />}
        </Dialog>
      )}
      {open > 1 && (
        <Dialog at={500}>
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

const goOf = (route: Route) => route.params?.go as (names: string[]) => void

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
              goOf(route)(['Home', 'Movie'])
            }}
          />
        </Row>
        {isOpen && (
          <Dialog at={300}>
            <Row>
              <Box focusKey="close" onPress={() => setOpen(false)} />
              <Box focusKey="leave" onPress={() => goOf(route)(['Home', 'Movie'])} />
            </Row>
          </Dialog>
        )}
      </Screen>
    )
  },
  Movie: ({ route }) => (
    <Screen>
      <Row>
        <Box focusKey="return" onPress={() => goOf(route)(['Home'])} />
      </Row>
    </Screen>
  ),
})

/** Two screens of one group beside a menu: only the newer one takes part. */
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

/** Thousands of cells, each of which goes when it is pressed, and something beside them. */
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

const LateRail = ({ index }: { index: number }) =>
  useLater(400 + ((index * 7) % 13) * 100) && <Rail name={`row-${index}`} />

/** Rows that get their content, and so their height, one after another. */
const LateRows = () => (
  <VerticalList
    data={Array.from({ length: 40 }, (_, id) => ({ id }))}
    itemSeperatorSize={10}
    viewportOffset={120}
    renderItem={({ index }) => (index === 2 ? <Rail name="row-2" /> : <LateRail index={index} />)}
  />
)

const focusedRow = () => Number(document.querySelector('[data-focused]')?.textContent?.split('-')[1])

/** Rows that come, go and move all the time, at times the focused one to the front. */
function RestlessRows() {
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

/** What elements name as their neighbours, or can't do. */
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

/** A pressable that never has the focus, around one that has it. */
function Nested() {
  const [heard, setHeard] = useState<string[]>([])
  const hear = (what: string) => setHeard(before => [...before, what])
  return (
    <FocusPressable
      testID="outer"
      focusable={false}
      style={{ width: 600, padding: 60 }}
      onPress={() => hear('outer')}
      onLongPress={() => hear('long')}
      onLayout={({ nativeEvent }) => hear(`${nativeEvent.layout.width}px`)}
    >
      <Box focusKey="inner" onPress={() => hear('inner')} />
      <Text testID="heard" numberOfLines={1} style={{ color: '#fff', height: 20 }}>
        {heard.join(' ')}
      </Text>
    </FocusPressable>
  )
}

const cases: Record<string, () => ReactNode> = {
  dialogs: Dialogs,
  pages: Pages,
  screens: Screens,
  grid: Grid,
  late: LateRows,
  restless: RestlessRows,
  neighbours: Neighbours,
  nested: Nested,
}

// What is hard for the focus, one case at a time: &case=dialogs
export default function Focus() {
  const Case = cases[new URLSearchParams(location.search).get('case') ?? 'dialogs'] ?? Dialogs
  return (
    <Screen style={{ flex: 1, backgroundColor: '#10141c' }}>
      <Case />
    </Screen>
  )
}
