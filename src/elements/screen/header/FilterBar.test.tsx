import { act, type ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { RouteContext } from '../../../base/app/routes/page'
import { FilterBar } from './FilterBar'

type Field = { value: string; onChangeText: (text: string) => void }
let field: Field
vi.mock('../../../kit/components/typing/InputWithKeyboard', () => ({
  InputWithKeyboard(props: Field) {
    field = props
    return null
  },
}))
vi.mock('../../../kit/focus/primitives', async original => ({
  ...(await original<object>()),
  View: ({ children }: { children: ReactNode }) => children,
}))

const open = (key: string) =>
  mount(
    <RouteContext value={{ key, name: 'Movies' }}>
      <FilterBar styling={{}} />
    </RouteContext>,
  )

test('a page that is remounted for a rotated tablet keeps its filter, and the next page has none', () => {
  const close = open('Movies-1')
  act(() => field.onChangeText('harb'))
  close()
  open('Movies-1')
  expect(field.value).toBe('harb')
  open('Movies-2')
  expect(field.value).toBe('')
})
