import type { Page } from '@playwright/test'

type Category = { movies: { _id: string }[] }

/** Drama and Action, the first categories of the films, begin with this many more: "Film 0" and on. */
export async function addFilms(page: Page, count: number): Promise<void> {
  await page.route(/\/movies\/bundles\/mo1_bundle/, async route => {
    const bundle = await (await route.fetch()).json()
    const categories: Category[] = bundle.data[0].categories
    const model = categories.flatMap(({ movies }) => movies).find(({ _id }) => _id === 'm21')
    const films = Array.from({ length: count }, (_, at) => {
      const name = `Film ${at}`
      return { ...model, _id: `more${at}`, name, translations: [{ name: 'English', description: name }] }
    })
    for (const category of categories.slice(0, 2)) category.movies.unshift(...films)
    await route.fulfill({ json: bundle })
  })
}

/** Opens the films at Action, which follows the first profile's three lists. */
export const openActionFilms = (page: Page) =>
  page.evaluate("hostSwitches.navigation.push('Movies', undefined, { categoryIndex: 3 })")
