import { act, type ReactNode, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../app/mount.fixture'
import type { ElementStyling } from '../schemas/descriptor/elements'
import { ElementList } from './ElementList'

const rail = (list: string) => ({ square_rails: { content: { type: 'Content List', list: { type: 'Movies', list } } } })
const rails = ['begun', 'new', 'top'].map(rail)

let show = (_: object[]) => {}
vi.mock('../rails/items/useFilter', () => ({
  useFilter() {
    const [filteredElements, set] = useState<object[]>(rails.slice(1))
    show = set
    return { filteredElements, hasResolved: true }
  },
}))
vi.mock('../focus/primitives', async original => ({
  ...(await original<object>()),
  View: ({ children }: { children: ReactNode }) => children,
}))
const listOf = ({ content }: ElementStyling) => content?.list?.list
const rows: (string | undefined)[][] = []
vi.mock('./ElementRow', () => ({
  ElementRow({ styling }: { styling: ElementStyling }) {
    // As a list keeps how far it is scrolled.
    const [own] = useState(styling)
    rows.push([listOf(own), listOf(styling)])
    return null
  },
}))

test('a rail keeps its own list when another one comes before it', () => {
  mount(<ElementList elements={[]} />)
  rows.length = 0
  act(() => show(rails))
  for (const [own, now] of rows) expect(own).toBe(now)
})
