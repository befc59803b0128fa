import { act, useEffect, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../mount.fixture'
import { DeferWhileDialogOpen } from './DeferWhileDialogOpen'
import { usePreventRemount } from './page'

const [built, drawn] = [vi.fn(), vi.fn()]
let turn = (_: string) => {}
let open = (_: boolean) => {}

function Tablet() {
  const [form, setForm] = useState('wide')
  turn = setForm
  return <DeferWhileDialogOpen value={form}>{held => <Page key={held} form={held} />}</DeferWhileDialogOpen>
}

function Page({ form }: { form: string }) {
  drawn()
  useEffect(() => built(form), [form])
  return <Dialog />
}

function Dialog() {
  const [isOpen, setOpen] = useState(false)
  open = setOpen
  usePreventRemount(isOpen)
  return null
}

test('what another value builds anew waits for its open dialog, which draws nothing else anew', () => {
  mount(<Tablet />)
  act(() => open(true))
  expect(drawn).toHaveBeenCalledOnce()
  act(() => turn('upright'))
  expect(built.mock.calls).toEqual([['wide']])
  act(() => open(false))
  expect(built.mock.calls).toEqual([['wide'], ['upright']])
})
