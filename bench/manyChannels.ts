/*
 * Enlarges the demo's channels for a test by answering requests for the channel bundle and its
 * guide files with 300 rows, made by going round the original rows. Both answers use the same
 * numbers, so a guide row with `ch101` belongs to the channel `ch101`. The routes must be set up
 * before the page requests these files.
 */
import type { Page } from '@playwright/test'
import type { DemoServer } from '../demo/server'
import { changeDescriptor } from '../e2e/steps/changeDescriptor'
import { GUIDE_FILES } from '../e2e/steps/guideSteps'

export const CHANNEL_COUNT = 300
export const GUIDE_DAY_COUNT = 7

/** Adds channels by repeating those of the demo's main bundle under new names. */
export async function addManyChannels(page: Page, operator: DemoServer) {
  // The numbers run from 101 to 400. With 10 original rows, index 10 takes row 0 again and gets
  // the number 111.
  const repeatRows = <Row>(rows: Row[], changesOf: (row: Row, number: number) => Partial<Row>) =>
    Array.from({ length: CHANNEL_COUNT }, (_, index) => ({
      ...rows[index % rows.length],
      ...changesOf(rows[index % rows.length]!, index + 101),
    }))
  await changeDescriptor(page, ({ settings }) => Object.assign(settings!, { epg_rentention: GUIDE_DAY_COUNT - 2 }))
  await page.route(/channels\/bundles\/li1_bundle/, async route => {
    const bundle = await (await route.fetch()).json()
    const [all] = bundle.data[0].categories
    all.channels = repeatRows<{ _id: string; name: string; number: number }>(all.channels, ({ name }, number) => ({
      _id: `ch${number}`,
      name: `${name} ${number}`,
      number,
    }))
    await route.fulfill({ json: bundle })
  })
  await page.route(GUIDE_FILES, async route => {
    if (!route.request().url().includes('/li1_')) return route.continue()
    const rows: { i: string; n: string; d: number }[] = await (await route.fetch()).json()
    const body = repeatRows(rows, ({ n }, d) => ({ i: `ch${d}`, n: `${n} ${d}`, d }))
    // Sent over the network, as for a viewer: `fulfill` would deliver all megabytes at once.
    operator.rule({ path: new URL(route.request().url()).pathname, status: 200, body, times: 1 })
    // The rule has to be registered before the request goes on, because it is meant to answer this
    // very request.
    await route.continue()
  })
}
