// Checks that the console names the operator's mistakes behind what a viewer sees. The test of docs/first-service.md
// covers unknown elements.
import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { changeRecords } from './steps/changeRecords'
import { browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { openScreen } from './steps/menuSteps'
import { collectMistakes } from './steps/operatorMistakes'
import { PAGE_OPENERS } from './steps/pageOpeners'
import { setDirectPlayHome } from './steps/playerSteps'
import { chooseFirstProfile, signInAddress } from './steps/signInSteps'

type Mistake = {
  name: string
  /** Changes what the page receives from the service. */
  make: (page: Page) => Promise<unknown>
  /** What a viewer does, and sees. */
  meet: (page: Page) => Promise<unknown>
  line: string
}

const press = (page: Page, title: string) => page.getByRole('button', { name: title }).first().click()

const withCustomer = (page: Page, customer?: object) =>
  page.route(/auth\/login/, async route => {
    const { user, ...response } = await (await route.fetch()).json()
    await route.fulfill({ json: { ...response, user: { ...user, customer } } })
  })

async function pressPaidChannel(page: Page) {
  await press(page, 'Corner Flag')
  await expect(page.getByText('This offer isn’t available for your account.')).toBeVisible()
  await press(page, 'Corner Flag')
}

const MISTAKES: Mistake[] = [
  {
    name: 'a missing screen',
    make: page =>
      changeDescriptor(page, descriptor => {
        descriptor.screens = descriptor.screens!.filter(({ type }) => type !== 'Movies')
      }),
    async meet(page) {
      await openScreen(page, 'Movies')
      await expect(page.getByText('This page is not available.')).toBeVisible()
    },
    line: 'The descriptor has no screen "Movies", so its page isn\'t available',
  },
  {
    name: 'a channel without an address for browsers',
    async make(page) {
      await setDirectPlayHome(page, 'Channels', ['ch1'])
      await changeRecords(page, /channels\/bundles/, record =>
        'tizen_webos' in record ? { ...record, tizen_webos: '' } : record,
      )
    },
    async meet(page) {
      await press(page, 'Linden')
      await expect(page.getByText('NO_STREAM')).toBeVisible()
    },
    line: '"Linden" (_id ch1) has no stream for this device, which reads streams.urls.tizen_webos',
  },
  {
    name: 'an account without a customer',
    async make(page) {
      await setDirectPlayHome(page, 'Channels', ['ch6'])
      await withCustomer(page)
    },
    meet: pressPaidChannel,
    line: "The response to the sign-in has no user.customer, so this account can't buy anything",
  },
  {
    name: 'a customer without a currency',
    async make(page) {
      await setDirectPlayHome(page, 'Channels', ['ch6'])
      await withCustomer(page, { _id: 'c1' })
    },
    meet: pressPaidChannel,
    line: "The response to the sign-in has no user.customer.billing_currency, so this account can't buy anything",
  },
  {
    name: 'a title without a price in the currency of the account',
    async make(page) {
      await setDirectPlayHome(page, 'Channels', ['ch6'])
      await withCustomer(page, { _id: 'c1', billing_currency: 'SEK' })
    },
    meet: pressPaidChannel,
    line: '"Corner Flag" (_id ch6) has no price in SEK, the currency of this account',
  },
  {
    name: 'a file that is not valid JSON',
    make: page =>
      page.route('**/m1_details.json', route =>
        route.fulfill({ contentType: 'application/json', body: '{ "_id": "m1", }' }),
      ),
    async meet(page) {
      await PAGE_OPENERS.Movie(page)
      await expect(page.getByText('The service isn’t available right now.')).toBeVisible()
    },
    line: "/storage/eu/demo-main/movies/details/m1_details.json isn't valid JSON",
  },
]

test.use(browser)

for (const { name, make, meet, line } of MISTAKES) {
  test(`the console names ${name}, once`, async ({ page, baseURL, expectedErrors, picture }) => {
    expectedErrors.push(/^\[operator\]/)
    const lines = collectMistakes(page)
    await make(page)
    await page.goto(signInAddress('demo', '/web/'))
    await chooseFirstProfile(page)
    await meet(page)
    await expect.poll(() => lines.map(text => text.replace(baseURL!, ''))).toEqual([`[operator] ${line}`])
    await picture(`mistake-${name}`)
  })
}
