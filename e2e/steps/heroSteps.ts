import { expect, type Page } from '@playwright/test'
import type { HeroDescriptor } from '../../src/base/schemas/descriptor/hero'
import { changeDescriptor } from './changeDescriptor'

const frontPage = (page: Page) => page.locator('[data-route]:not([data-background], [data-background] *)').last()

export const hero = (page: Page) => frontPage(page).getByTestId(/_landscape_main_view_container/)
export const button = (page: Page, key: string) => frontPage(page).locator(`[data-focus-key="${key}"]`)
export const pagingDot = (page: Page, index: number) => hero(page).locator('.hero-paging > *').nth(index)

/** Finds an element of the current slide. The adjacent slides are rendered too, but hidden from screen readers. */
export const inCurrentSlide = (page: Page, testId: string | RegExp) =>
  hero(page).getByTestId(testId).and(page.locator(':not([aria-hidden="true"] *)'))
export const description = (page: Page) => inCurrentSlide(page, /description_.*_text_label/)

export const expectSlide = (page: Page, index: number) =>
  expect(pagingDot(page, index)).toHaveAttribute('aria-current', 'true')

export async function expectHeroImagesLoaded(page: Page): Promise<void> {
  await expect(hero(page).locator('img').first()).toBeAttached()
  await expect(hero(page).locator('img:not([data-loaded])')).toHaveCount(0)
}

const TYPES = { singles: 'Single', sliders: 'Slider', sleeks: 'Sleek' }
export type HeroKind = keyof typeof TYPES

/** Changes Home's hero, which is a slider unless `kind` says otherwise. */
export const changeHero = (page: Page, change: (hero: HeroDescriptor) => void, kind: HeroKind = 'sliders') =>
  changeDescriptor(page, ({ screens }) => {
    const home = screens!.find(({ type }) => type === 'Home')!
    const hero = { ...home.hero![0]!.sliders, type: TYPES[kind] } as HeroDescriptor
    change(hero)
    home.hero = [{ [kind]: hero }]
  })

/** Fills the hero with one of the operator's other lists, without any promotion. */
export const setHeroList = (page: Page, type: string, list: string, kind?: HeroKind) =>
  changeHero(
    page,
    hero => Object.assign(hero, { content: { ...hero.content, list: { type, list } }, slides: [] }),
    kind,
  )
