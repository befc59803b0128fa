/*
 * Checks when a profile picture is replaced by the one of new profiles. `Image` is mocked to keep
 * its latest props, so the test can read the address shown and trigger `onError` itself.
 */
import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../app/mount.fixture'
import { appStore } from '../app/stores/appStore'
import { deviceStore } from '../app/stores/deviceStore'
import type { ImageProps } from '../components/images/Image'
import { ProfilePicture } from './ProfilePicture'

let picture: ImageProps
vi.mock('../components/images/Image', () => ({
  Image(props: ImageProps) {
    picture = props
    return null
  },
}))
const fail = () => act(() => picture.onError?.(new Error('Failed to load')))
const connect = (isConnectedToNetwork: boolean) => act(() => deviceStore.setState({ isConnectedToNetwork }))

test('what has left the server gives way to the picture of new profiles, unless the connection was lost', () => {
  const authentication = { profiles: { default_avatar: 'new.svg' } }
  appStore.setState(({ application }) => ({ application: { ...application, authentication } }))
  mount(<ProfilePicture uri="old.svg" />)
  connect(false)
  fail()
  expect(picture.uri).toBe('old.svg')
  connect(true)
  fail()
  expect(picture.uri).toBe('new.svg')
  fail()
  expect(picture.uri).toBe('new.svg')
  // Losing the connection clears the noted failure, so the old address gets another try.
  connect(false)
  expect(picture.uri).toBe('old.svg')
})
