import { expect, test, vi } from 'vitest'
import { stubPlatform } from '../../../base/app/deployment/platform.fixture'

stubPlatform('androidtv')
const { getLinkRailParkOffset, getLinkRailTopAnchor } = await import('./linkRails')
const { getFontSize } = await import('../../../base/app/layout/fontSize')
vi.unstubAllGlobals()

const titles = (title: string) => [{ language: 'English', title }]
const title = 1.25 * getFontSize('text-xl')
const tagline = 1.25 * getFontSize('text-sm')
const band = { placement: { background_color: '#112233' } }

test.each([
  ['no title', { title: titles('Films') }, {}, 0],
  ['a title', { show_title: true, title: titles('Films') }, {}, 8 + title],
  ['a tagline too', { show_title: true, title: titles('Films'), tagline: titles('New') }, {}, 8 + title + tagline],
  ['a placeholder title', { show_title: true, title: titles('Edit to add your text') }, {}, 0],
  ['a band of its own colour', {}, band, 12],
  ['a band that is transparent', {}, { placement: { background_color: '#00000000' } }, 0],
])('the tiles of a linked rail with %s are right below the link preview', (_, list, styling, header) => {
  expect(getLinkRailParkOffset({ content: { list }, ...styling } as never) - getLinkRailTopAnchor()).toBeCloseTo(header)
})
