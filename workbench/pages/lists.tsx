/*
 * Shows eight horizontal rails in a vertical list and lets buttons change their data while the
 * page is in use. All rails are drawn from the `rows` state, so a button only has to replace that
 * array, at once or after a timer. A second state decides whether the dialog is mounted in an
 * overlay above the lists. Focus keys are built from positions and not from content, so a key can
 * stand for other content after a change.
 */
import { useState } from 'react'
import { FocusGroup } from '../../src/kit/focus/FocusGroup'
import { ItemSizeEvaluator } from '../../src/kit/focus/lists/ItemSizeEvaluator'
import { VerticalList } from '../../src/kit/focus/lists/VerticalList'
import { Overlay } from '../../src/kit/focus/Overlay'
import { View } from '../../src/kit/focus/primitives'
import { Screen } from '../../src/kit/focus/Screen'
import { Box } from '../Box'

/**
 * Each row has thirty names, from "One 0" to "One 29" in the first.
 */
const initialRows = ['One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight'].map(name => ({
  id: name,
  items: Array.from({ length: 30 }, (_, index) => `${name} ${index}`),
}))

// Rails whose content changes while one of them has the focus, and a dialog.
export default function Lists() {
  const [rows, setRows] = useState(initialRows)
  const [isOpen, setOpen] = useState(false)
  // Puts one new item in front and copies the rows, so React sees new arrays. Every older item
  // moves one place: `row-0-3` shows "One 3" before the first reload and "One 2" after it.
  const reload = () => setRows(rows.map(row => ({ ...row, items: [`New in ${row.id}`, ...row.items] })))
  return (
    <Screen style={{ flex: 1, backgroundColor: '#10141c' }}>
      <FocusGroup focusKey="actions" style={{ flexDirection: 'row', gap: 20, padding: 20 }}>
        <Box name="Reload" focusKey="reload" onPress={reload} />
        <Box name="Reload soon" focusKey="reload-soon" onPress={() => setTimeout(reload, 500)} />
        <Box
          name="Empty and back"
          focusKey="empty"
          onPress={() =>
            setTimeout(() => {
              // The list is empty from one second after the press until the inner timer fires two
              // seconds later.
              setRows([])
              // `rows` is the array from the render in which the button was pressed, so the same
              // row objects return and not fresh copies.
              setTimeout(() => setRows(rows), 2000)
            }, 1000)
          }
        />
        <Box name="Dialog" focusKey="dialog" onPress={() => setOpen(true)} />
      </FocusGroup>
      <View style={{ flex: 1 }}>
        <VerticalList
          data={rows}
          viewportOffset={60}
          itemSeperatorSize={20}
          renderItem={({ item, index }) => (
            <ItemSizeEvaluator
              data={item.items}
              horizontal
              focusKey={`row-${index}`}
              itemSeperatorSize={20}
              contentContainerStyle={{ paddingLeft: 40, paddingRight: 40 }}
              viewportOffset={40}
              renderItem={cell => <Box name={cell.item} focusKey={`row-${index}-${cell.index}`} />}
            />
          )}
        />
      </View>
      {isOpen && (
        <Overlay>
          <Screen
            style={{
              position: 'absolute',
              inset: 0,
              alignItems: 'center',
              justifyContent: 'center',
              backgroundColor: '#000a',
            }}
          >
            <Box name="Close" focusKey="close" onPress={() => setOpen(false)} />
          </Screen>
        </Overlay>
      )}
    </Screen>
  )
}
