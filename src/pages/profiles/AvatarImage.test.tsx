import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { appStore } from '../../base/app/stores/appStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import type { ImageProps } from '../../kit/components/images/Image'
import { AvatarImage } from './AvatarImage'

let image: ImageProps
vi.mock('../../kit/components/images/Image', () => ({
  Image(props: ImageProps) {
    image = props
    return null
  },
}))
const fail = () => act(() => image.onError?.(new Error('Failed to load')))
const connect = (isConnectedToNetwork: boolean) => act(() => deviceStore.setState({ isConnectedToNetwork }))

test('an avatar that no longer exists is replaced by that of new profiles, unless the connection was lost', () => {
  const authentication = { profiles: { default_avatar: 'new.svg' } }
  appStore.setState(({ application }) => ({ application: { ...application, authentication } }))
  mount(<AvatarImage uri="old.svg" />)
  connect(false)
  fail()
  expect(image.uri).toBe('old.svg')
  connect(true)
  fail()
  expect(image.uri).toBe('new.svg')
  fail()
  expect(image.uri).toBe('new.svg')
  connect(false)
  expect(image.uri).toBe('old.svg')
})
