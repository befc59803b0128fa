// Checks that the elements of the descriptor render something, with one of them on a page at a time.
import { isPlayerRoute } from '../src/base/app/routes/routeNames'
import { EVERY_DEVICE } from './steps/devices'
import { elementSamples, type Sample } from './steps/elementSamples'
import { test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { openScreen } from './steps/menuSteps'
import { expectNoFaults } from './steps/pageFaults'
import { hasPage, PAGE_OPENERS } from './steps/pageOpeners'
import { expectRoute } from './steps/route'

/** A single test of all elements would take too long. */
const GROUPS: Record<string, (sample: Sample) => boolean> = {
  headers: ({ section }) => section === 'header',
  'heroes and details': ({ section }) => section === 'hero',
  // A kind that ends in `_multi_rails` also ends in `_rails`, so it has to be excluded here, or
  // its samples would run in two groups.
  rails: ({ section, kind }) => section === 'content' && /_rails$/.test(kind) && !/_multi_rails$/.test(kind),
  'rails by category': ({ section, kind }) => section === 'content' && /_multi_rails$/.test(kind),
  'all others': ({ section, kind }) => section === 'content' && !/_rails$/.test(kind),
}

for (const [device, options, build] of EVERY_DEVICE) {
  test.describe(device, () => {
    test.use(options)

    for (const [group, isInGroup] of Object.entries(GROUPS)) {
      test(`${group} render something`, async ({ page, host, baseURL, operator, signedIn, picture }) => {
        test.slow()
        // One of the elements only shows reminders of this type.
        const reminder = {
          type: 'renewal_reminders',
          subject: 'Renewal',
          content: 'It goes on by itself.',
          timestamp: 1,
        }
        // The rule is set before the sign-in, so that it already applies when the application
        // first asks for its messages.
        operator.rule({ path: 'messages.json', body: [reminder] })
        await signedIn('Home', build)
        await expectHomeLoaded(page)
        for (const { name, section, kind, page: route, screen } of (await elementSamples(baseURL!)).filter(isInGroup)) {
          await test.step(name, async () => {
            // Samples on player pages skip the question to the host. For all others, the host
            // decides whether the element exists in this build.
            const isSupported = isPlayerRoute(route) || (await host.call('elements', 'has', section, kind))
            // This leaves only the current step, and the loop goes on with the next sample.
            if (!isSupported || !(await hasPage(page, route))) return
            // The sample's screen has to be in place before its page is opened, since the page is
            // to be rendered from it.
            await host.call('navigation', 'describe', screen)
            await PAGE_OPENERS[route](page)
            await expectNoFaults(page, route)
            await picture(`element-${device}-${name}`)
            // Going back to Home gives the next sample the same starting point.
            await openScreen(page, 'Home')
            await expectRoute(page, 'Home')
          })
        }
      })
    }
  })
}
