import type { Page } from '@playwright/test'
import { changeDescriptor } from './changeDescriptor'

type Change = Parameters<typeof changeDescriptor>[1]
type Entry = Record<string, Record<string, unknown>>

/**
 * Reduces Home to its last rail of each of these kinds, without a hero. `change` is merged into the rails, and `finish`
 * can edit the rest of the descriptor.
 */
export const setHomeRails = (page: Page, kinds: string[], change: object = {}, finish?: Change) =>
  changeDescriptor(page, descriptor => {
    const home = descriptor.screens!.find(screen => screen.type === 'Home')!
    const all = home.content as Entry[]
    const content = kinds.map(kind => ({ [kind]: { ...all.filter(entry => entry[kind]).at(-1)![kind], ...change } }))
    Object.assign(home, { hero: [], content })
    finish?.(descriptor)
  })

/** Replaces a list of the catalogue with these titles. */
export const setCatalogueList = (page: Page, name: string, ids: string[]) =>
  page.route(`**/${name}_list.json*`, route => route.fulfill({ json: [{ items: ids.map(_id => ({ _id })) }] }))
