import { act, useEffect } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import { LoadedCards } from './LoadedCards'

vi.mock('../../../kit/focus/primitives', async original => ({ ...(await original<object>()), View: () => null }))
vi.mock('./SettingsCard', () => ({ SettingsCard: () => null }))

const closed = vi.fn()
function Devices() {
  useEffect(() => closed, [])
  return null
}

test('loaded content stays when a later request fails', async () => {
  let fail = () => {}
  const late = new Promise<string>((_, reject) => {
    fail = () => reject(new TypeError('Failed to fetch'))
  })
  let respond = (_: string) => {}
  const first = new Promise<string>(resolve => {
    respond = resolve
  })
  const load = vi.fn().mockReturnValueOnce(first).mockReturnValueOnce(late)
  mount(<LoadedCards load={load}>{() => <Devices />}</LoadedCards>)
  await act(async () => contentStore.setState({ dataLoadedTimestamp: 1 }))
  expect(load).toHaveBeenCalledTimes(2)
  await act(async () => respond('devices'))
  await act(async () => fail())
  expect(closed).not.toHaveBeenCalled()
})
