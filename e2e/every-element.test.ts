// Every element of the descriptor draws something, alone on a page, on each kind of device that has it.
import { isPlayerRoute } from '../src/app/routes/routeNames'
import { EVERY_DEVICE } from './steps/devices'
import { elementSamples, type Sample } from './steps/elementSamples'
import { test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { openScreen } from './steps/menuSteps'
import { expectNoFaults } from './steps/pageFaults'
import { hasPage, PAGE_OPENERS } from './steps/pageOpeners'
import { expectRoute } from './steps/route'

/** Each group begins with a sign-in, and is short enough for a busy machine. */
const GROUPS: Record<string, (sample: Sample) => boolean> = {
  headers: ({ part }) => part === 'header',
  'heroes and details': ({ part }) => part === 'hero',
  rails: ({ part, kind }) => part === 'content' && /_rails$/.test(kind) && !/_multi_rails$/.test(kind),
  'rails by category': ({ part, kind }) => part === 'content' && /_multi_rails$/.test(kind),
  'all others': ({ part, kind }) => part === 'content' && !/_rails$/.test(kind),
}

for (const [device, options, build] of EVERY_DEVICE) {
  test.describe(device, () => {
    test.use(options)

    for (const [group, isIn] of Object.entries(GROUPS)) {
      test(`${group} draw something`, async ({ page, host, baseURL, operator, signedIn, picture }) => {
        test.slow()
        // One element shows nothing but this.
        const reminder = {
          type: 'renewal_reminders',
          subject: 'Renewal',
          content: 'It goes on by itself.',
          timestamp: 1,
        }
        operator.rule({ path: 'messages.json', body: [reminder] })
        await signedIn('Home', build)
        await expectHomeLoaded(page)
        for (const { name, part, kind, page: route, screen } of (await elementSamples(baseURL!)).filter(isIn)) {
          await test.step(name, async () => {
            const isHere = isPlayerRoute(route) || (await host.call('elements', 'has', part, kind))
            if (!isHere || !(await hasPage(page, route))) return
            await host.call('navigation', 'describe', screen)
            await PAGE_OPENERS[route](page)
            await expectNoFaults(page, route)
            await picture(`element-${device}-${name}`)
            await openScreen(page, 'Home')
            await expectRoute(page, 'Home')
          })
        }
      })
    }
  })
}
