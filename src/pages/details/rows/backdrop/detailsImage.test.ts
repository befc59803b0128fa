import { beforeEach, expect, test } from 'vitest'
import { registerAdapters } from '../../../../services/content/adapters/registerAdapters'
import { stubStorage } from '../../../../services/content/storage.fixture'
import type { DetailsItem } from '../../../../services/details/detailsItem'
import { getImage } from './detailsImage'

registerAdapters()
beforeEach(() => stubStorage())

const images = { background: '', widescreen: 'wide.jpg', poster: 'poster.jpg' }
const program = { m: 'https://pictures.example/still.jpg' }

test.each<[string, object, number | undefined, RegExp]>([
  ['Movie', { images: { ...images, background: 'back.jpg' } }, undefined, /movies\/images\/back\.jpg.*format=webp$/],
  ['Movie', { images }, undefined, /poster\.jpg.*blur=30$/],
  ['Movie', { images }, 20, /poster\.jpg.*blur=20$/],
  ['Course', { images }, undefined, /wide\.jpg.*format=webp$/],
  ['Program', { program }, 20, /^https:\/\/pictures\.example\/still\.jpg$/],
  ['Recording', { program }, 20, /img=https.*still\.jpg.*blur=20$/],
  ['Program', { program: {}, images }, undefined, /^$/],
  ['Movie', {}, undefined, /^$/],
])('the backdrop of a %s has the right URL (%#)', (type, item, blur, address) => {
  expect(getImage({ type, item: item as DetailsItem, blur }) ?? '').toMatch(address)
})
