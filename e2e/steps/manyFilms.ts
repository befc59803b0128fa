import type { Page } from '@playwright/test'

type Category = { movies: { _id: string }[] }

/** Adds films, "Film 0" and so on, to the beginning of Drama and Action, the first categories of the films. */
export async function addFilms(page: Page, count: number): Promise<void> {
  await page.route(/\/movies\/bundles\/mo1_bundle/, async route => {
    const bundle = await (await route.fetch()).json()
    const categories: Category[] = bundle.data[0].categories
    const template = categories.flatMap(({ movies }) => movies).find(({ _id }) => _id === 'm21')
    const films = Array.from({ length: count }, (_, index) => {
      const name = `Film ${index}`
      return { ...template, _id: `more${index}`, name, translations: [{ name: 'English', description: name }] }
    })
    for (const category of categories.slice(0, 2)) category.movies.unshift(...films)
    await route.fulfill({ json: bundle })
  })
}

/** Opens the films with the category Action selected. It comes after the first profile's three lists. */
export const openActionFilms = (page: Page) =>
  page.evaluate("hostSwitches.navigation.push('Movies', undefined, { categoryIndex: 3 })")
