// Builds a sample screen for each element of the descriptor, and for each type of it in the demo's variants.
import { descriptorOf } from '../../demo/descriptor'
import { readData } from '../../demo/files'
import type { ReceivedDescriptor } from '../../src/base/schemas/descriptor'
import type { ReceivedScreen } from '../../src/base/schemas/descriptor/screens'
import { ELEMENT_NAMES } from '../../src/base/schemas/descriptor/unknownElements'
import { PAGE_OPENERS, type PageName } from './pageOpeners'

type Section = keyof typeof ELEMENT_NAMES
type Element = { type?: string }
export type Sample = { name: string; section: Section; kind: string; page: PageName; screen: ReceivedScreen }

/** Home is already open when the test opens a sample, and the loader closes at once. */
const UNSUITABLE_PAGES: readonly string[] = ['Home', 'Loader']

function pageOf(screenType: string): PageName | undefined {
  const names = [screenType, screenType.replace(/ Details$/, ''), screenType.replaceAll(' ', '_')]
  return names.find((name): name is PageName => name in PAGE_OPENERS && !UNSUITABLE_PAGES.includes(name))
}

/** A screen needs some content, and this element renders nothing. */
const NO_CONTENT = [{ survey: {} }]

/** The screen with this element, and with as little else as possible. */
function screenOf(section: Section, kind: string, element: Element, screen: ReceivedScreen): ReceivedScreen {
  const entry = { [kind]: element }
  // Logos and bars belong to a page with other content.
  const content = /^(logo|search|filterb)/.test(kind) ? [entry, ...(screen.content ?? [])] : [entry]
  const contentAround = section === 'header' ? screen.content : NO_CONTENT
  return {
    ...screen,
    header: [],
    hero: [],
    content: contentAround,
    [section]: section === 'content' ? content : [entry],
  }
}

export async function elementSamples(origin: string): Promise<Sample[]> {
  const packages = Object.keys(await readData<object>('descriptor/variants.json'))
  const descriptors = await Promise.all(packages.map(name => descriptorOf(name, origin) as Promise<ReceivedDescriptor>))
  const screens = descriptors.flatMap(({ screens = [], extrascreens = [] }) => [...screens, ...extrascreens])
  const series = screens.find(screen => screen.type === 'Series')!

  // The search page shows nothing before a search, so other screens are preferred.
  const others = screens.filter(screen => screen.type !== 'Search')
  const byPreference = [...others.filter(screen => pageOf(screen.type!)), ...others, ...screens]

  const samples = new Map<string, Sample>()
  const elements = new Map<string, Element>()
  const add = (section: Section, kind: string, element: Element, screen: ReceivedScreen) => {
    const name = [section, kind, element.type].filter(Boolean).join(' ')
    const page = pageOf(screen.type!)
    if (!samples.has(name)) {
      const alone = screenOf(section, kind, element, page ? screen : series)
      samples.set(name, { name, section, kind, page: page ?? 'Series', screen: alone })
    }
    elements.set(kind, element)
  }
  for (const section of ['header', 'hero', 'content'] as const) {
    for (const screen of byPreference) {
      for (const entry of screen[section] ?? []) {
        for (const kind of ELEMENT_NAMES[section].filter(kind => kind in (entry ?? {}))) {
          add(section, kind, entry![kind as keyof typeof entry] as Element, screen)
        }
      }
    }
    // Elements that no variant has in this section use their settings from another section, if there are any.
    const found = new Set([...samples.values()].filter(sample => sample.section === section).map(({ kind }) => kind))
    for (const kind of ELEMENT_NAMES[section])
      if (!found.has(kind)) add(section, kind, elements.get(kind) ?? {}, series)
  }
  return [...samples.values()]
}
