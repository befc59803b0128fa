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

test('a dialog that opens automatically handles the back key as soon as it is visible', () => {
  mount(<Dialog />)
  expect(close).toHaveBeenCalledOnce()
})
