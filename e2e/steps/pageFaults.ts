// Detects faults that no page may have, such as missing texts, endless loading or a lost focus.
import { expect, type Page } from '@playwright/test'

/** Also checks the menu around the page, and everything in front of it. */
const faultsOf = (page: Page, route: string) =>
  page.evaluate(route => {
    const isSeen = (element: Element) => {
      const { width, height } = element.getBoundingClientRect()
      return width > 0 && height > 0 && element.checkVisibility({ visibilityProperty: true })
    }
    const inFront = ':not([data-background]):not([data-background] *)'
    const pageElement = document.querySelector(`[data-route="${route}"]${inFront}`)
    if (!pageElement) return ['it is not in front']
    const faults: string[] = []

    // The background image of a page doesn't count as content.
    const contentElements = [
      ...pageElement.querySelectorAll('video, [aria-label]:not([data-focus-key$="loader-focus"])'),
    ]
    if (!pageElement.textContent?.trim() && !contentElements.some(isSeen)) faults.push('it shows nothing')
    if ([...pageElement.querySelectorAll('[data-filling], .activity-indicator')].some(isSeen))
      faults.push('it still loads')
    const failure =
      '[data-testid="page_failure"], [data-testid="player_error"], [data-focus-key="details-failure-back"]'
    if (pageElement.querySelector(failure)) faults.push('it says that it failed')

    // A text that the translations lack shows as its key: "watch_now!".
    const isBroken = (text: string) => /^[a-z\d_]+!$|\b(undefined|null|NaN)\b|\[object|\{\w+\}/.test(text.trim())
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    while (texts.nextNode()) {
      const { data, parentElement } = texts.currentNode as Text
      if (isBroken(data) && parentElement!.matches(`:not(script):not(style)${inFront}`))
        faults.push(`it says "${data}"`)
    }
    // Internal names of elements mean nothing to screen reader users.
    const isInternalName = (text: string) => /[a-z]_[a-z]|\b(scrollview|element|container|button)\b/i.test(text)
    for (const name of ['aria-label', 'placeholder', 'title', 'alt']) {
      for (const element of document.querySelectorAll(`[${name}]${inFront}`)) {
        const text = element.getAttribute(name)!
        if (isBroken(text) || isInternalName(text)) faults.push(`it has the label "${text}"`)
      }
    }

    // Without a name, a screen reader can't tell what the control does.
    for (const control of document.querySelectorAll(`:is([role="button"], [role="switch"], input)${inFront}`)) {
      const isNamed = control.matches('[aria-label]:not([aria-label=""])') || control.textContent?.trim()
      const labelledIcons = control.querySelectorAll('[aria-label]:not([aria-label=""])')
      if (!isNamed && labelledIcons.length === 0 && isSeen(control) && !control.closest('[aria-hidden="true"]'))
        faults.push(`it has a control without a name: ${control.getAttribute('data-testid')}`)
    }

    if (Reflect.get(window, 'PLATFORM') === 'androidtv') {
      const focused = document.querySelector(`[data-focused]${inFront}`)
      const { left, top, right, bottom } = focused?.getBoundingClientRect() ?? new DOMRect(-1)
      const isInView = left < innerWidth && top < innerHeight && right > 0 && bottom > 0
      if (!focused || !isInView || !isSeen(focused)) faults.push('no focus is in sight')
      else if (focused.matches('[data-focus-key$="loader-focus"]')) faults.push('it never takes the focus')
      else if (focused.closest('[data-focus-key="side-menu"]') && pageElement.querySelector('[data-focusable]')) {
        faults.push('it leaves the focus to the menu')
      }
    }
    return [...new Set(faults)]
  }, route)

export const expectNoFaults = (page: Page, route: string) =>
  expect.poll(() => faultsOf(page, route), { intervals: [100], timeout: 15_000 }).toEqual([])
