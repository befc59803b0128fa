import { act, type ReactNode, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import type { ElementStyling } from '../../base/schemas/descriptor/elements'
import { ElementList } from './ElementList'

const rail = (list: string) => ({
  kind: 'square_rails',
  styling: { content: { type: 'Content List', list: { type: 'Movies', list } } },
})
const rails = ['begun', 'new', 'top'].map(rail)

let show = (_: object[]) => {}
vi.mock('../rails/items/useFilter', () => ({
  useFilter() {
    const [filteredElements, set] = useState<object[]>(rails.slice(1))
    show = set
    return { filteredElements, hasResolved: true }
  },
}))
vi.mock('../../kit/focus/primitives', async original => ({
  ...(await original<object>()),
  View: ({ children }: { children: ReactNode }) => children,
}))
const listOf = ({ content }: ElementStyling) => content?.list?.list
const rows: (string | undefined)[][] = []
vi.mock('./ElementRow', () => ({
  ElementRow({ styling }: { styling: ElementStyling }) {
    // The styling with which the row was mounted.
    const [initialStyling] = useState(styling)
    rows.push([listOf(initialStyling), listOf(styling)])
    return null
  },
}))

test('a rail keeps its state when another one is inserted before it', () => {
  mount(<ElementList elements={[]} />)
  rows.length = 0
  act(() => show(rails))
  for (const [initial, now] of rows) expect(initial).toBe(now)
})
