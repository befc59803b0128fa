import { useLayoutEffect } from 'react'
import { expect, test, vi } from 'vitest'
import { pressBack } from '../../host/input/backKey'
import { mount } from '../mount.fixture'
import { useBackHandler } from './backHandler'

const close = vi.fn(() => true)

function Dialog() {
  useBackHandler(close, [])
  useLayoutEffect(() => void pressBack(), [])
  return null
}

test('a dialog that comes by itself answers a press in the moment in which it shows', () => {
  mount(<Dialog />)
  expect(close).toHaveBeenCalledOnce()
})
