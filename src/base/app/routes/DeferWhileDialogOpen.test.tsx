import { act, useEffect, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../mount.fixture'
import { DeferWhileDialogOpen } from './DeferWhileDialogOpen'
import { usePreventRemount } from './page'

const [onMount, onRender] = [vi.fn(), vi.fn()]
let rotate = (_: string) => {}
let open = (_: boolean) => {}

function Tablet() {
  const [orientation, setOrientation] = useState('landscape')
  rotate = setOrientation
  return (
    <DeferWhileDialogOpen value={orientation}>
      {appliedValue => <Page key={appliedValue} orientation={appliedValue} />}
    </DeferWhileDialogOpen>
  )
}

function Page({ orientation }: { orientation: string }) {
  onRender()
  useEffect(() => onMount(orientation), [orientation])
  return <Dialog />
}

function Dialog() {
  const [isOpen, setOpen] = useState(false)
  open = setOpen
  usePreventRemount(isOpen)
  return null
}

test("a new value waits until the page's dialog has closed, and opening a dialog doesn't re-render the page", () => {
  mount(<Tablet />)
  act(() => open(true))
  expect(onRender).toHaveBeenCalledOnce()
  act(() => rotate('portrait'))
  expect(onMount.mock.calls).toEqual([['landscape']])
  act(() => open(false))
  expect(onMount.mock.calls).toEqual([['landscape'], ['portrait']])
})
